#include "home/maps/LevelGalleryViewFragmentChild.h"

#include "content/ResourceSubstitutionManager.h"
#include "core/CoreEvents.h"
#include "core/EventMgr.h"
#include "data/AllConfigManager.h"
#include "engine/types/Type.h"
#include "home/HomeEvents.h"
#include "home/maps/MapListView.h"

namespace vistoro {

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
    DownLoadThumbnails();
}

void LevelGalleryViewFragmentChild::OnFreeJumpToMap(const FreeJumpToMapEvent&)
{
    _levelsScroller->Refresh();
    _levelsScroller->JumpToSelected();
}

/// All of them are small, and a fast scroll then finds them here.
void LevelGalleryViewFragmentChild::DownLoadThumbnails() const
{
    if (const auto maps = AllConfigManager::NormalConfige()) {
        for (const LevelData& level : maps->LevelsData()) {
            if (const auto files = ResourceSubstitutionManager::Instance().GetMapAsset(level.map_id)) {
                files->CurrentThumbnailAsset().TryDownLoad();
            }
        }
    }
}

} // namespace vistoro
