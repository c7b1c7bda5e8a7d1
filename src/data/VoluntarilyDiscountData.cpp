#include "data/VoluntarilyDiscountData.h"

#include "data/AdvancedMapRemoteConfig.h"
#include "data/GameConfig.h"
#include "data/PlayerDataMgr.h"
#include "engine/app/Clock.h"
#include "engine/types/Type.h"

#include <algorithm>

namespace vistoro {

void VoluntarilyDiscountData::Describe(engine::Type<VoluntarilyDiscountData>& type)
{
    type.Field("discountMapId", &VoluntarilyDiscountData::discountMapId);
    type.Field("upDateDiscountMapIdTime", &VoluntarilyDiscountData::upDateDiscountMapIdTime);
}

std::string VoluntarilyDiscountData::GetDiscountMapId(const std::vector<std::string>& candidates)
{
    const engine::DateTime now = engine::Calendar::Now();
    const auto current = std::find(candidates.begin(), candidates.end(), discountMapId);
    const double seconds = GameConfig::GetConfig<AdvancedMapRemoteConfig>()->auto_discount_time * 3600.0;
    const bool isItsTurn = now >= upDateDiscountMapIdTime // which a wrong clock may have set into the future
        && now <= upDateDiscountMapIdTime.AddSeconds(seconds);
    if (current != candidates.end() && isItsTurn) {
        return discountMapId;
    }
    std::vector<std::string> inTurn = candidates;
    if (current != candidates.end()) { // after it first, then from the beginning
        std::rotate(inTurn.begin(), inTurn.begin() + (current - candidates.begin()) + 1, inTurn.end());
    }
    const PlayerData& player = *PlayerDataMgr::Instance().playerData;
    const auto next =
        std::find_if(inTurn.begin(), inTurn.end(), [&](const std::string& map) { return !player.IsMapOwned(map); });
    if (next != inTurn.end()) {
        discountMapId = *next;
        upDateDiscountMapIdTime = now;
        Save(true);
    }
    return discountMapId;
}

} // namespace vistoro
