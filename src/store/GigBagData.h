#pragma once

#include "data/NativeDataBase.h"
#include "engine/types/DateTime.h"
#include "engine/types/OrderedMap.h"
#include "services/analytics/EventKinds.h"
#include "store/GigBagRemoteConfig.h"

namespace vistoro {

/// The gift bag that is on offer, and how the player got there. Times are local.
class GigBagManagerData : public NativeDataBase<GigBagManagerData> {
public:
    static void Describe(engine::Type<GigBagManagerData>& type);

    bool isInit = false; ///< there was an offer before
    bool buy = false; ///< this one is bought
    int level = 0; ///< the bag's place on the ladder, from 1
    engine::DateTime dateTime; ///< begin of the offer, or of the purchase that ended it
    EventKinds::EEndMethodPreType eEndMethodPreType = EventKinds::EEndMethodPreType::first_end;
    int buyCount = 0; ///< bags, ever
    EventKinds::EGifType eGifType = EventKinds::EGifType::level_store; ///< of the last purchase
    bool buy_099 = false; ///< the smallest bag was bought
    std::string lastPurchase; ///< transaction of the last bag that was counted
    engine::OrderedMap<std::string, GigBagRemoteConfig::GigBag> ordered; ///< by code, as the player was promised them
};

/// How often levels have offered a bag today.
class GigBagPopData : public NativeDataBase<GigBagPopData> {
public:
    static void Describe(engine::Type<GigBagPopData>& type);

    int showPopCount = 0;
    engine::DateTime saveData; ///< the last time

    int GetShowPopCount() const; ///< today
    void AddShowPopCount();
};

} // namespace vistoro
