#include "level/findit/FinditLevelAndUI.h"

#include "core/CoroutineTools.h"
#include "core/EventMgr.h"
#include "core/ScreenNamed.h"
#include "core/ViewMgr.h"
#include "data/NativeDataManager.h"
#include "engine/app/Clock.h"
#include "engine/types/Type.h"
#include "level/LevelEvents.h"
#include "level/LevelManager.h"

namespace vistoro {

namespace {

constexpr float SecondsBetweenSaves = 3;

} // namespace

void FinditModTimeData::Describe(engine::Type<FinditModTimeData>& type)
{
    type.Field("time", &FinditModTimeData::time);
}

FinditLevelAndUI::FinditLevelAndUI(engine::Ref<MapAsset> files, EMainType eMainType)
    : files(std::move(files)),
      eMainType(eMainType)
{
}

std::shared_ptr<::vistoro::MapLevelBase> FinditLevelAndUI::GetMapLevelBase()
{
    return std::make_shared<MapLevelFindIt>(LevelFiles { files->MapId(), eMainType, &files->CurrentMapAsset(),
                                                &files->CurrentSceneAsset(), &files->CurrentAdapterAsset() },
        &files->CurrentTreasurePosAsset());
}

void FinditLevelAndUI::OnOpenComplete()
{
    LevelAndUIBase::OnOpenComplete();
    ViewMgr::Instance()->CloseView(ScreenNamed("BackgroundView"));
    timeData = NativeDataManager::GetNativeData<FinditModTimeData>(files->MapId() + "_findit_time");
    CoroutineTools::Instance()->AddUpdateFunction({ this, &FinditLevelAndUI::UpdateTime });
    EventMgr::Instance().AddListener<OnPassFinditModEvent>({ this, &FinditLevelAndUI::OnPassFinditMod });
}

void FinditLevelAndUI::UpdateTime()
{
    timeData->time += engine::Clock::Step();
    sinceSaved += engine::Clock::Step();
    if (sinceSaved > SecondsBetweenSaves) {
        sinceSaved = 0;
        timeData->Save(false);
    }
}

void FinditLevelAndUI::OnPassFinditMod(const OnPassFinditModEvent&)
{
    CoroutineTools::Instance()->RemoveUpdateFunction({ this, &FinditLevelAndUI::UpdateTime });
    timeData->time = 0;
    timeData->Save(true);
}

void FinditLevelAndUI::UnLoadLevel(engine::Action completion, bool loadFail)
{
    LevelAndUIBase::UnLoadLevel(std::move(completion), loadFail);
    LevelManager::Instance()->UploadVitalityCount();
    CoroutineTools::Instance()->RemoveUpdateFunction({ this, &FinditLevelAndUI::UpdateTime });
    EventMgr::Instance().RemoveListener<OnPassFinditModEvent>({ this, &FinditLevelAndUI::OnPassFinditMod });
    if (timeData) {
        timeData->Save(true);
    }
}

void FinditLevelAndUI::OnOpenFail()
{
    files->TryDelFile(); // so that all of it comes anew
    LevelAndUIBase::OnOpenFail();
}

} // namespace vistoro
