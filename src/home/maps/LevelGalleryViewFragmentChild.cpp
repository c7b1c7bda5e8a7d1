#include "home/maps/LevelGalleryViewFragmentChild.h"

#include "content/ResourceSubstitutionManager.h"
#include "core/CoreEvents.h"
#include "core/CoroutineTools.h"
#include "core/EventMgr.h"
#include "data/AllConfigManager.h"
#include "engine/types/Type.h"
#include "home/HomeEvents.h"
#include "home/maps/MapListView.h"

namespace vistoro {

namespace {

/// All of them are small, and a fast scroll then finds them here. Few wait at once: what the
/// player asks for meanwhile never stands behind thousands.
engine::Task<> FetchThumbnails()
{
    constexpr std::size_t AtOnce = 8;
    constexpr int LooksAFrame = 16; // each asks the disk
    const std::shared_ptr<const MainConfige> maps = AllConfigManager::NormalConfige();
    std::vector<engine::Ref<LevelIndependentAssets>> waiting;
    int looks = 0;
    for (std::size_t i = 0; maps && i < maps->LevelsData().size(); ++i) {
        if (++looks % LooksAFrame == 0) {
            co_await engine::Frames(1);
        }
        const auto files = ResourceSubstitutionManager::Instance().GetMapAsset(maps->LevelsData()[i].map_id);
        if (!files || files->CurrentThumbnailAsset().IsAvailable()) {
            continue;
        }
        files->CurrentThumbnailAsset().TryDownLoad();
        waiting.push_back(&files->CurrentThumbnailAsset());
        while (waiting.size() >= AtOnce) {
            co_await engine::Frames(1);
            std::erase_if(waiting, [](const auto& file) { return !file->IsOnItsWay(); });
        }
    }
}

} // namespace

void LevelGalleryViewFragmentChild::Describe(engine::Type<LevelGalleryViewFragmentChild>& type)
{
    type.Base<ViewFragmentChild>();
    type.Field("_levelsScroller", &LevelGalleryViewFragmentChild::_levelsScroller);
}

void LevelGalleryViewFragmentChild::InitView(ELevelType type, engine::Vector2 size)
{
    using Page = LevelGalleryViewFragmentChild;
    EventMgr::Instance().AddListener<EventRestoreProgress>({ this, &Page::OnRestoreProgress });
    EventMgr::Instance().AddListener<EventConfigUpdate>({ this, &Page::OnConfigUpdate });
    EventMgr::Instance().AddListener<FreeJumpToMapEvent>({ this, &Page::OnFreeJumpToMap });
    EventMgr::Instance().AddListener<FreeRevealMapEvent>({ this, &Page::OnFreeRevealMap });
    ViewFragmentChild::InitView(type, size);
    _levelsScroller->Init(EMainType::Free);
}

void LevelGalleryViewFragmentChild::ShowView()
{
    ViewFragmentChild::ShowView();
    RefreshView();
    _levelsScroller->JumpToSelected();
}

void LevelGalleryViewFragmentChild::RefreshView()
{
    _levelsScroller->Refresh();
    thumbnails.Stop();
    thumbnails = CoroutineTools::Instance()->StartRoutine(FetchThumbnails()); // goes on during a level
}

void LevelGalleryViewFragmentChild::OnFreeJumpToMap(const FreeJumpToMapEvent&)
{
    _levelsScroller->Refresh();
    _levelsScroller->JumpToSelected();
}

void LevelGalleryViewFragmentChild::OnFreeRevealMap(const FreeRevealMapEvent&)
{
    _levelsScroller->RevealSelected();
}

} // namespace vistoro
