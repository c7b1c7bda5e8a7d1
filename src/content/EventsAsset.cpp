#include "content/EventsAsset.h"

#include "content/NetworkTools.h"

#include <algorithm>

namespace vistoro {

EventsMapAsset::EventsMapAsset(File map, File scene, File adapter, std::string sceneID)
    : DownloadSet({ std::move(map), std::move(scene), std::move(adapter) }),
      sceneID(std::move(sceneID))
{
    CurrentAdapterAsset().SetPriority(NetworkTools::NormalPriority);
}

bool EventsAsset::IsAvailable() const
{
    return std::all_of(
        eventsMapAssets.begin(), eventsMapAssets.end(), [](const auto& map) { return map->IsAvailable(); });
}

void EventsAsset::TryDownLoad()
{
    for (const auto& map : eventsMapAssets) {
        map->TryDownLoad();
    }
}

void EventsAsset::SetAssetSaveCompleteAction(engine::Action action)
{
    _action = std::move(action);
    for (const auto& map : eventsMapAssets) {
        map->SetAssetSaveCompleteAction([self = shared_from_this()] { self->OnMapComplete(); });
    }
}

void EventsAsset::OnMapComplete()
{
    if (IsAvailable()) {
        _action();
    }
}

} // namespace vistoro
