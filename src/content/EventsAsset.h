#pragma once

#include "content/DownloadSet.h"

#include <memory>

namespace vistoro {

/// One level of the daily events. All of a day share the adapter of its theme.
class EventsMapAsset : public DownloadSet {
public:
    EventsMapAsset(File map, File scene, File adapter, std::string sceneID);

    const std::string& SceneID() const { return sceneID; }
    const std::string& MapID() const { return MapId(); }
    LevelIndependentAssets& CurrentMapAsset() const { return *Files()[0]; }
    LevelIndependentAssets& CurrentSceneAsset() const { return *Files()[1]; }
    LevelIndependentAssets& CurrentAdapterAsset() const { return *Files()[2]; }

    void TryDownLoad() { QueueFiles(); }
    void SetAssetSaveCompleteAction(engine::Action action) { SetCompleteAction(std::move(action)); }

private:
    std::string sceneID;
};

/// All event levels of a day, in their order.
class EventsAsset : public engine::Tracked, public std::enable_shared_from_this<EventsAsset> {
public:
    using Maps = std::vector<engine::Ref<EventsMapAsset>>;
    explicit EventsAsset(Maps maps) : eventsMapAssets(std::move(maps)) { }

    const Maps& EventsMapAssets() const { return eventsMapAssets; }
    bool IsAvailable() const; ///< also a day without levels
    void TryDownLoad();
    /// Runs when the last missing file has arrived: once for each level that it belongs to.
    /// Also when the day's set has been made anew since, until that one gets an action.
    void SetAssetSaveCompleteAction(engine::Action action);

private:
    void OnMapComplete();

    Maps eventsMapAssets;
    engine::Action _action;
};

} // namespace vistoro
