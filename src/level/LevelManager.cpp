#include "level/LevelManager.h"

#include "data/CurrentLevel.h"
#include "data/PlayerDataMgr.h"
#include "engine/app/Clock.h"
#include "engine/scene/Template.h"
#include "engine/types/EnumNames.h"
#include "engine/types/Type.h"
#include "level/LevelStatisticsData.h"
#include "level/MapLevelBase.h"
#include "level/UseMagnifier.h"
#include "services/FirebaseUtil.h"
#include "widgets/EffecrManager.h"

namespace vistoro {

namespace {

struct RunningLevel {
    LevelManager::ELoadType loadType = LevelManager::ELoadType::NoLoad;
};

} // namespace

void LevelManager::Describe(engine::Type<LevelManager>& type)
{
    type.Base<ComponentSingletonBase>();
    type.Attribute(ComponentSingletonAttribute(EComponentSingletonType::ExitsInScene));
    type.Field("UseMagnifier", &LevelManager::useMagnifier);
    type.Field("TestCircle", &LevelManager::testCircle);
    type.Field("TreasureWhiteBackground", &LevelManager::treasureWhiteBackground);
}

void LevelManager::OnCreate()
{
    ComponentSingleton::OnCreate();
    eventsAnalyticsData = AnalyticsEventsData::GetAnalyticsData();
    idleHint.Listen();
}

LevelManager::ELoadType LevelManager::LoadType()
{
    return engine::PerRun<RunningLevel>().loadType;
}

void LevelManager::SetLoadType(ELoadType value)
{
    engine::PerRun<RunningLevel>().loadType = value;
}

std::string LevelManager::currentMapID() const
{
    const MapLevelBase* level = activeLevelViewBase ? activeLevelViewBase->MapLevelBase() : nullptr;
    return level ? level->MapID() : std::string();
}

EMainType LevelManager::CurrentEMainType() const
{
    const MapLevelBase* level = activeLevelViewBase ? activeLevelViewBase->MapLevelBase() : nullptr;
    return level ? level->EMainType() : EMainType::Free;
}

LevelPlace LevelManager::CurrentPlace() const
{
    const MapLevelBase* level = activeLevelViewBase ? activeLevelViewBase->MapLevelBase() : nullptr;
    return level ? level->Place() : LevelPlace();
}

void LevelManager::ReportConversion(const std::string& type) const
{
    std::string failure = "ActiveLevelViewBase is null. convert to " + type;
    if (activeLevelViewBase) {
        FirebaseUtil::SetCustomData("level_type", engine::EnumName(currentGameType));
        FirebaseUtil::SetCustomData("map_id", currentMapID());
        failure = "Convert fail to " + type;
    }
    FirebaseUtil::LogException(std::make_exception_ptr(engine::InvalidOperation(failure)));
}

void LevelManager::LoadLevel(
    const std::shared_ptr<LevelAndUIBase>& shell, engine::Action completeAction, engine::Action failAction)
{
    activeLevelViewBase = shell;
    loadingTime = engine::Clock::UnscaledTime();
    MapLevelBase& level = *shell->MapLevelBase();
    currentGameType = level.GameType();
    currentLevelType = level.LevelType();
    if (currentLevelType == ELevelType::Find_It) {
        PlayerDataMgr::Instance().ChangeTogether([&](PlayerData& player) { player.SetMapIsOpen(level.MapID()); });
    }
    mapAnalyticsData = AnalyticsData::GetAnalyticsData(currentGameType, level.MapID());
    CurrentLevel::Instance() = { level.MapID(),
        [played = engine::Ref<MapLevelBase>(&level)] { return played ? played->TreasureFindCount() : 0; } };
    level.LoadLevel(std::move(completeAction), std::move(failAction));
}

void LevelManager::UnLoadLevel(engine::Action completeAction)
{
    activeLevelViewBase->MapLevelBase()->UnLoadLevel({ this, [completeAction = std::move(completeAction)] {
                                                          completeAction();
                                                          EffecrManager::Instance()->HitEffect();
                                                      } });
}

void LevelManager::UpdateLevelTime()
{
    LevelStatisticsData::Current().mapTime += engine::Clock::Step();
}

void LevelManager::UnLoadCurrentLevelAndUi(engine::Action completeAction)
{
    if (const auto shell = activeLevelViewBase) {
        shell->UnLoadLevel(std::move(completeAction), false);
    }
}

void LevelManager::LoadFailUnLoadCurrentLevelAndUi(engine::Action completeAction)
{
    if (const auto shell = activeLevelViewBase) {
        shell->UnLoadLevel(std::move(completeAction), true);
    }
}

void LevelManager::UnLoadCurrentEventsLevel(engine::Action completeAction)
{
    if (activeLevelViewBase) {
        UnLoadLevel(std::move(completeAction));
    }
}

} // namespace vistoro
