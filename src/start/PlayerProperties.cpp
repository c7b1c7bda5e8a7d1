#include "start/PlayerProperties.h"

#include "data/GameGlobalData.h"
#include "data/PlayerDataMgr.h"
#include "progression/EnergySystem.h"
#include "sdk/TalvoSDK.h"
#include "services/Analytics.h"

namespace vistoro {

using Talvo::TalvoSDK;

namespace {

void Tell(const char* property, int value)
{
    Analytics::SetUserProperty(property, std::to_string(value));
}

} // namespace

void TellOfPlayer()
{
    const PlayerDataMgr& player = PlayerDataMgr::Instance();
    const int played = player.playerData->PlayedLevelCount;
    const int bLevel = player.playerData->GetBLevel();
    Tell(Analytics::PropertyHint, player.MagnifierCount());
    Analytics::SetUserProperty(Analytics::PropertyAD, player.IsNoAD() ? "true" : "false");
    TalvoSDK::SetBuyNoAds(player.IsNoAD());
    Tell("b_play", played);
    TalvoSDK::SetUserBPlay(played);
    Tell("b_level", bLevel);
    TalvoSDK::SetUserBLevel(bLevel);
    Tell(Analytics::PropertyHourglasses, player.TimerCount());
    if (const auto energy = EnergySystem::Instance()) {
        Tell("hp", energy->EnergyCount());
    }
    Tell("coin", player.Coin());
    Tell("noniap_coin", GameGlobalData::Instance().NonIAPCoin());
    Tell("iap_coin", GameGlobalData::Instance().IAPCoin());
    Tell(Analytics::PropertyBattery, player.BatteryCount());
    Tell(Analytics::PropertyCompass, player.CompassCount());
}

} // namespace vistoro
