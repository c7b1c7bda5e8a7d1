#include "data/SROptions.h"

#include "data/NativeDataManager.h"
#include "engine/app/App.h"
#include "engine/storage/Preferences.h"
#include "engine/types/Type.h"

namespace vistoro {

using engine::Preferences;

namespace {

constexpr const char* OpenCheatKey = "Cheat_IsOpenCheat";
constexpr const char* EnableNoviceMapKey = "cheatEnableTestNoviceMap";
constexpr const char* NoviceMapKey = "cheatNoviceMapID";

} // namespace

void SROptions::DeBugData::Describe(engine::Type<DeBugData>& type)
{
    type.Field("oneClickClearance", &DeBugData::oneClickClearance);
    type.Field("cheatEnv", &DeBugData::cheatEnv);
    type.Field("showWhereIsAllPoint", &DeBugData::showWhereIsAllPoint);
    type.Field("whereIsShowMapId", &DeBugData::whereIsShowMapId);
    type.Field("whereIsShowPointAnimation", &DeBugData::whereIsShowPointAnimation);
    type.Field("IsWhereIsPointAnimation", &DeBugData::IsWhereIsPointAnimation);
    type.Field("isUesEnergy", &DeBugData::isUesEnergy);
    type.Field("IsShowChallengeAllPoint", &DeBugData::IsShowChallengeAllPoint);
    type.Field("enableDebugAnalytics", &DeBugData::enableDebugAnalytics);
    type.Field("cheatClosePrognostic", &DeBugData::cheatClosePrognostic);
    type.Field("cheatEnableShowAllPrognosticLevel", &DeBugData::cheatEnableShowAllPrognosticLevel);
}

SROptions& SROptions::Current()
{
    return engine::PerRun<SROptions>();
}

std::shared_ptr<SROptions::DeBugData> SROptions::Record()
{
    return NativeDataManager::GetNativeData<DeBugData>();
}

const SROptions::DeBugData& SROptions::Saved()
{
    return *Record();
}

bool SROptions::IsOpenCheat()
{
    return Preferences::GetBool(OpenCheatKey);
}
void SROptions::SetIsOpenCheat(bool isOpen)
{
    Preferences::SetBool(OpenCheatKey, isOpen);
}
bool SROptions::cheatEnableTestNoviceMap()
{
    return Preferences::GetBool(EnableNoviceMapKey);
}
void SROptions::SetCheatEnableTestNoviceMap(bool isOn)
{
    Preferences::SetBool(EnableNoviceMapKey, isOn);
}
std::string SROptions::cheatNoviceMapID()
{
    return Preferences::GetText(NoviceMapKey);
}
void SROptions::SetCheatNoviceMapID(const std::string& mapID)
{
    Preferences::SetText(NoviceMapKey, mapID);
}

} // namespace vistoro
