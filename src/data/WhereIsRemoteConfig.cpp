#include "data/WhereIsRemoteConfig.h"

#include "data/NativeDataManager.h"
#include "data/PlayerDataMgr.h"
#include "data/WhereIsItemViewData.h"
#include "engine/app/Clock.h"
#include "engine/types/Type.h"

namespace vistoro {

void WhereIsRemoteConfig::Describe(engine::Type<WhereIsRemoteConfig>& type)
{
    type.Attribute(RemoteConfigAttribute());
    type.Field("event_open", &WhereIsRemoteConfig::event_open);
    type.Field("unlock_level", &WhereIsRemoteConfig::unlock_level).Range(0, 10000);
    type.Field("duration", &WhereIsRemoteConfig::duration).Range(1, 3650);
    type.Field("i_ad_time", &WhereIsRemoteConfig::i_ad_time).Range(0, 86400);
    type.Field("delight_card", &WhereIsRemoteConfig::delight_card).Range(1, 1000);
}

void WhereIsRemoteConfig::OnInitDefaultValue()
{
    i_ad_time = 54;
}

bool WhereIsRemoteConfig::WhereIsOpen() const
{
    const auto season = NativeDataManager::GetNativeData<WhereIsItemViewData>();
    const bool hasPlayed = season->passLevelCount > 1 || !season->collectionCard.empty();
    return event_open == 1
        && (hasPlayed || PlayerDataMgr::Instance().playerData->GetPlayerUnlockLevel() >= unlock_level);
}

void WhereIsRemoteConfig::OnFetchConfigSuccess()
{
    if (event_open == 1) {
        return;
    }
    const auto season = NativeDataManager::GetNativeData<WhereIsItemViewData>();
    if (season->GetCollectionProgress() < season->GetAllCardPassCount()) {
        season->startTime = engine::Calendar::Now(); // its days don't run out while nobody can win its cards
        season->Save(false);
    }
}

} // namespace vistoro
