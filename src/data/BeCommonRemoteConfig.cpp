#include "data/BeCommonRemoteConfig.h"

#include "data/GameGlobalData.h"
#include "data/PlayerDataMgr.h"
#include "engine/types/Type.h"

#include <algorithm>

namespace vistoro {

void BeCommonRemoteConfig::MainDecreaseData::Describe(engine::Type<MainDecreaseData>& type)
{
    type.Field("decrease_pass_treasure", &MainDecreaseData::decrease_pass_treasure);
    type.Field("force_count", &MainDecreaseData::force_count);
    type.Field("start_decrease", &MainDecreaseData::start_decrease);
    type.Field("end_decrease", &MainDecreaseData::end_decrease);
}

void BeCommonRemoteConfig::Describe(engine::Type<BeCommonRemoteConfig>& type)
{
    type.Attribute(RemoteConfigAttribute());
    type.Field("main_decrease", &BeCommonRemoteConfig::main_decrease);
}

int BeCommonRemoteConfig::GetDecreasePassTreasure(const std::string& mapID, EMainType eMainType) const
{
    if (eMainType != EMainType::Free) {
        return 0;
    }
    const int place = GameGlobalData::Instance().GetViewIndex(EMainType::Free, mapID) + 1;
    const bool isEasier = place >= main_decrease.start_decrease && place <= main_decrease.end_decrease
        && PlayerDataMgr::Instance().playerData->GetMapPassCount(ELevelType::Find_It, mapID)
            < main_decrease.force_count;
    return isEasier ? main_decrease.decrease_pass_treasure : 0;
}

int BeCommonRemoteConfig::GetPassCount(const std::string& mapID, EMainType eMainType, int things) const
{
    const std::int64_t needed = std::int64_t { things } - GetDecreasePassTreasure(mapID, eMainType);
    return static_cast<int>(std::clamp<std::int64_t>(needed, std::min(things, 1), things));
}

} // namespace vistoro
