#include "home/notices/NoticeManager.h"

#include "core/CoreEvents.h"
#include "core/CoroutineTools.h"
#include "core/EventMgr.h"
#include "core/ViewMgr.h"
#include "data/AllConfigManager.h"
#include "data/NativeDataManager.h"
#include "engine/types/Type.h"
#include "home/BackgroundView.h"
#include "home/notices/NewMapView.h"
#include "level/LevelPopupView.h"

#include <algorithm>

namespace vistoro {

void NoticeData::Describe(engine::Type<NoticeData>& type)
{
    type.Field("noticeMap", &NoticeData::noticeMap);
}

void NoticeManager::InitData()
{
    if (!noticeData) {
        noticeData = NativeDataManager::GetNativeData<NoticeData>();
        if (!noticeData->noticeMap.empty()) {
            Watch();
        }
    }
}

void NoticeManager::AddNoticeMap(const std::string& mapId)
{
    if (!IsAddNoticeMap(mapId)) {
        noticeData->noticeMap.push_back(mapId);
        noticeData->Save(true);
        Watch();
    }
}

bool NoticeManager::IsAddNoticeMap(const std::string& mapId)
{
    InitData();
    return std::ranges::find(noticeData->noticeMap, mapId) != noticeData->noticeMap.end();
}

void NoticeManager::Watch()
{
    CoroutineTools::Instance()->AddPerSecondUpdateFunction({ this, &NoticeManager::Check });
}

void NoticeManager::Check()
{
    const auto maps = AllConfigManager::NormalConfige();
    const auto isHomeFree = [] { return ViewMgr::Instance()->IsInFront(engine::TypeOf<BackgroundView>()); };
    if (!maps || !isHomeFree() || QueueTaskManager::Instance().IsLocked(QueueTaskScenesType::MainEffect)) {
        return;
    }
    const auto opened = std::ranges::find_if(noticeData->noticeMap, [&](const std::string& map) {
        const auto level = std::ranges::find(maps->LevelsData(), map, &LevelData::map_id);
        return level != maps->LevelsData().end() && level->IsUnLock();
    });
    if (opened == noticeData->noticeMap.end()) {
        return;
    }
    const LevelPopupView::OpenCallBack told = [this, map = *opened](const engine::Ref<ViewBase>&) {
        std::erase(noticeData->noticeMap, map);
        noticeData->Save(false);
        EventMgr::Instance().Raise(EventRestoreProgress());
    };
    LevelPopupView news(engine::TypeOf<NewMapView>(), told, ViewDatas::Of(*opened));
    news.isDue = isHomeFree;
    news.isUnasked = true;
    news.ShowByQueueTask(QueueTaskScenesType::MainEffect);
}

} // namespace vistoro
