#pragma once

#include "core/ViewMgr.h"
#include "data/SROptions.h"
#include "engine/console/OptionsConsole.h"
#include "engine/types/Type.h"

namespace vistoro {

// One object a subject, each in a source of its own. It describes what developers may look at,
// change and press there; scripts and tests do the same by name. The labels and groups are those
// that the developers of the game read.

void AddAppOptions(); ///< languages, services, what fits nowhere else
void AddPropOptions();
void AddDataOptions(); ///< deletes what is stored
void AddMapOptions();
void AddRateOptions();
void AddInfoOptions();
void AddChestOptions(); ///< and coins
void AddAdOptions();
void AddSubscriptionOptions();
void AddStoreOptions();
void AddEventsOptions();
void AddPopupOptions();
void AddChallengeOptions();
void AddCoinLevelOptions();
void AddQuestOptions();
void AddWhereIsOptions();
void AddConfigOptions();

/// The group that several subjects share.
constexpr const char* CheatGroup = "作弊功能";

template <class Options> void AddOptions()
{
    engine::OptionsConsole::Register(std::make_shared<Options>());
}

/// The console makes room: it covers the whole screen.
template <class View> void ShowOverGame(ViewDatas data = {})
{
    engine::OptionsConsole::Hide();
    ViewMgr::Instance()->ShowView<View>({ .data = std::move(data) });
}

/// A switch that `SROptions` keeps.
template <class Options, class Value>
engine::FieldOptions Kept(engine::Type<Options>& type, std::string_view name, Value SROptions::DeBugData::*field)
{
    return type.Property(
        name, [field](const Options&) { return SROptions::Saved().*field; },
        [field](Options&, const Value& value) { SROptions::Keep(field, value); });
}

} // namespace vistoro
