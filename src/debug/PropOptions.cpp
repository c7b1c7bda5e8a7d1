/*
 * Lets a developer set how many of each of four props the player has. `Add` builds each property
 * from a pair of pointers to the getter and setter of `PlayerDataMgr`, so another prop needs just
 * one more call.
 */
#include "core/CoreEvents.h"
#include "core/EventMgr.h"
#include "data/PlayerDataMgr.h"
#include "debug/Subjects.h"

namespace vistoro {

namespace {

struct PropOptions {
    using Player = PlayerDataMgr;

    static void Describe(engine::Type<PropOptions>& type)
    {
        Add(type, "AddMagnifier", "增减hint道具", PropsType::Magnifier, &Player::MagnifierCount,
            &Player::SetMagnifierCount);
        Add(type, "AddGlass", "添加沙漏", PropsType::Hourglasses, &Player::TimerCount, &Player::SetTimerCount);
        Add(type, "AddBattery", "增减电池道具", PropsType::Battery, &Player::BatteryCount, &Player::SetBatteryCount);
        Add(type, "AddCompass", "增减指南针道具", PropsType::Compass, &Player::CompassCount, &Player::SetCompassCount);
    }

    /// The count, which never falls below 0; analytics hears of no gain.
    static void Add(engine::Type<PropOptions>& type, const char* name, const char* label, PropsType prop,
        int (Player::*get)() const, void (Player::*set)(int))
    {
        // The functions run long after `Add` has returned, so they capture the pointers and the
        // prop by value.
        type.Property(
                name, [get](const PropOptions&) { return (Player::Instance().*get)(); },
                [set, prop](PropOptions&, int count) {
                    (Player::Instance().*set)(count);
                    // Follows the write, so a listener that reads the count finds the new one.
                    EventMgr::Instance().Raise(EventPropNumChange(prop)); // a running level shows it
                })
            .Category(CheatGroup)
            .Label(label)
            .Step(2);
    }
};

} // namespace

void AddPropOptions()
{
    AddOptions<PropOptions>();
}

} // namespace vistoro
