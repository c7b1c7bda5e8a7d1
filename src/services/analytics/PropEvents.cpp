#include "services/analytics/PropEvents.h"

#include "engine/types/EnumNames.h"
#include "services/analytics/EventForms.h"

namespace vistoro {

using namespace event_forms;

namespace {

/// Where a prop is used: most of its events begin so.
Talvo::EventData In(const LevelPlace& place)
{
    return { { "item_category", CategoryOf(place) }, { "item_id", place.mapID }, { "level", RunningLevelOf(place) } };
}

Talvo::EventData In(const LevelPlace& place, std::initializer_list<Talvo::EventData::value_type> more)
{
    Talvo::EventData data = In(place);
    data.insert(data.end(), more);
    return data;
}

/// Offers in the other modes are not told.
bool HasRadarOffers(const LevelPlace& place)
{
    return place.gameType != GameType::Coin && place.gameType != GameType::WhereIs;
}

} // namespace

void PropEvents::LevelHintClk(const LevelPlace& place, ELevelItemType itemType)
{
    const std::string name = engine::EnumName(itemType);
    if (place.gameType == GameType::Challenge) {
        LogEvent("level_hint_clk",
            { { "item_category", CategoryOf(place) }, { "item_id", place.mapID }, { "item_name", name },
                { "level", place.level } });
    } else {
        LogEvent("level_hint_clk",
            { { "item_category", CategoryOf(place) }, { "item_name", name }, { "item_id", place.mapID },
                { "level", place.level } });
    }
}

void PropEvents::LevelHintSuccess(const LevelPlace& place)
{
    LogEvent("level_hint_success",
        { { "item_category", CategoryOf(place) }, { "item_id", place.mapID }, { "level", place.level } });
}

void PropEvents::LevelHourglassesClk(const LevelPlace& place, ELevelItemType itemType)
{
    LogEvent("level_hourglasses_clk",
        { { "item_category", PlainCategoryOf(place) }, { "item_id", place.mapID },
            { "item_name", engine::EnumName(itemType) } });
}

void PropEvents::CompassClick(const LevelPlace& place, ELevelItemType itemType)
{
    LogEvent("level_compass_clk", In(place, { { "item_name", engine::EnumName(itemType) } }));
}

void PropEvents::CompassUseSuccess(const LevelPlace& place)
{
    LogEvent("level_compass_success", In(place));
}

void PropEvents::CompassUseResult(const LevelPlace& place, int findCount)
{
    LogEvent("compass_result", In(place, { { "num", findCount } }));
}

void PropEvents::BatteryClk(const LevelPlace& place, ELevelItemType itemType)
{
    LogEvent("battery_clk", In(place, { { "item_name", engine::EnumName(itemType) } }));
}

void PropEvents::BatteryUseSuccess(const LevelPlace& place, bool isActivation, int balance)
{
    LogEvent("battery_use_success", In(place, { { "item_name", isActivation ? "1" : "2" }, { "balance", balance } }));
}

// The classic radar.

void PropEvents::RadarBubImp(const LevelPlace& place, int residueCount)
{
    if (HasRadarOffers(place)) {
        LogEvent("radar_bub_imp",
            { { "item_category", MapCategoryOf(place) }, { "item_id", place.mapID },
                { "num", std::to_string(residueCount) } });
    }
}

void PropEvents::RadarBubClk(int remainTime)
{
    LogEvent("radar_bub_clk", { { "remain_time", std::to_string(remainTime) } });
}

void PropEvents::RadarGet(const LevelPlace& place)
{
    if (HasRadarOffers(place)) {
        LogEvent("radar_get",
            { { "item_name", "rads" }, { "num", 1 }, { "item_category", MapCategoryOf(place) },
                { "item_id", place.mapID } });
    }
}

void PropEvents::RadarSuccess(const LevelPlace& place)
{
    if (place.gameType != GameType::WhereIs) {
        LogEvent("radar_success",
            { { "item_category", MapCategoryOf(place) }, { "item_id", place.mapID }, { "level", place.level } });
    }
}

void PropEvents::RadarResult(const LevelPlace& place, int findCount, bool isGuide)
{
    LogEvent("radar_result",
        { { "num", findCount }, { "guide_times", TrueOrFalse(isGuide) }, { "item_category", MapCategoryOf(place) },
            { "level", RunningLevelOf(place) } });
}

// The radar that grows.

void PropEvents::Radar2Activation(const LevelPlace& place, ERadar2Activation kind)
{
    LogEvent("radar2_activation", In(place, { { "activation_type", static_cast<int>(kind) } }));
}

void PropEvents::AcceleratedScan(const LevelPlace& place, ERadar2Activation kind, int radarLevel)
{
    if (kind == ERadar2Activation::FirstUseFree) {
        return;
    }
    const int source = kind == ERadar2Activation::Free ? 3 : static_cast<int>(kind); // this event counts its own way
    LogEvent("accelerated_scan", In(place, { { "item_name", source }, { "accelerated_order", radarLevel } }));
}

void PropEvents::Radar2Click(const LevelPlace& place)
{
    LogEvent("radar2_click", { { "item_category", CategoryOf(place) } });
}

void PropEvents::Radar2FindSuccess(const LevelPlace& place)
{
    LogEvent("radar2_find_success", In(place));
}

void PropEvents::Radar2Scan(const LevelPlace& place, int scanningTime, int rangeDuration)
{
    LogEvent("radar2_scan", In(place, { { "scanning_time", scanningTime }, { "range_duration", rangeDuration } }));
}

} // namespace vistoro
