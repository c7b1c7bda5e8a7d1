#include "data/LevelLists.h"

#include "core/GameLog.h"
#include "core/SerializeTools.h"
#include "data/AllConfigData.h"
#include "data/NativeDataManager.h"

#include <algorithm>

namespace vistoro {

namespace {

/// Some names in a list become parts of paths. Says which one can't.
bool AreUsable(std::initializer_list<std::string> names)
{
    const auto isUnusable = [](const std::string& name) {
        return !name.empty() && !NativeDataManager::IsSafeName(name);
    };
    const auto unusable = std::find_if(names.begin(), names.end(), isUnusable);
    if (unusable == names.end()) {
        return true;
    }
    GameLog::LogError("A level is left out: '" + *unusable + "' can't be part of a path");
    return false;
}

std::shared_ptr<const MainConfige> ReadMaps(const std::string& text)
{
    auto maps = std::make_shared<MainConfige>(SerializeTools::JsonStringToObj<MainConfige>(text));
    maps->DropUnusable();
    return maps;
}

/// Without free maps there is no game; premium ones may all be gone.
std::shared_ptr<const MainConfige> ReadFreeMaps(const std::string& text)
{
    auto maps = ReadMaps(text);
    if (maps->LevelsData().empty()) {
        throw engine::FormatFailure("The list has no maps");
    }
    return maps;
}

std::shared_ptr<const ChallengeTypesLevelConfig> ReadChallenges(const std::string& text)
{
    auto config = SerializeTools::JsonStringToObj<ChallengeTypesLevelConfig>(text);
    for (ChallengeTypeLevel& type : config.allTypeBalloonLevels) {
        std::erase_if(type.Levels, [](const ChallengeLevelData& level) {
            return !AreUsable({ level.map_id, level.level_id, level.adapter.a_g });
        });
    }
    return std::make_shared<const ChallengeTypesLevelConfig>(std::move(config));
}

std::shared_ptr<const WhereIsTypesLevelConfig> ReadWhereIs(const std::string& text)
{
    auto config = SerializeTools::JsonStringToObj<WhereIsTypesLevelConfig>(text);
    if (!AreUsable({ config.whereIsBaseAb.name, config.whereIsBaseAb.a_g })) {
        config.allLevel.clear(); // all of them need it
    }
    const auto cards = std::exchange(config.allCard, {});
    for (const auto& [card, asset] : cards) {
        if (AreUsable({ card, asset.a_g })) {
            config.allCard.Set(card, asset);
        }
    }
    std::erase_if(config.allLevel, [](const WhereIsLevelConfig& level) {
        return !AreUsable({ level.mapID, level.level.name, level.level.a_g });
    });
    return std::make_shared<const WhereIsTypesLevelConfig>(std::move(config));
}

std::shared_ptr<const EventsTypesLevelConfig> ReadEvents(const std::string& text)
{
    auto config = SerializeTools::EngineJsonStringToObj<EventsTypesLevelConfig>(text);
    for (EventsTypeLevel& theme : config.allThemeLevels) {
        std::erase_if(theme.Levels, [](const EventLevelData& level) {
            return !AreUsable({ level.map_id, level.scene_id, level.adapter.a_g });
        });
    }
    return std::make_shared<const EventsTypesLevelConfig>(std::move(config));
}

} // namespace

const LevelListKind LevelListKind::Normal { "normal",
    [](LevelLists& lists, const std::string& text) { lists.normal = ReadFreeMaps(text); }, &AllConfigData::normalData,
    &AllConfigData::normalGeneration };
const LevelListKind LevelListKind::Premium { "premium",
    [](LevelLists& lists, const std::string& text) { lists.premium = ReadMaps(text); }, &AllConfigData::premiumData,
    &AllConfigData::premiumGeneration };
const LevelListKind LevelListKind::Challenge { "Challenge",
    [](LevelLists& lists, const std::string& text) { lists.challenge = ReadChallenges(text); },
    &AllConfigData::challengeData, &AllConfigData::challengeGeneration };
const LevelListKind LevelListKind::WhereIs { "WhereIs",
    [](LevelLists& lists, const std::string& text) { lists.whereIs = ReadWhereIs(text); }, &AllConfigData::whereIsData,
    &AllConfigData::whereIsGeneration };
const LevelListKind LevelListKind::Events { "Events",
    [](LevelLists& lists, const std::string& text) { lists.events = ReadEvents(text); }, &AllConfigData::eventsData,
    &AllConfigData::eventsGeneration };

std::span<const LevelListKind* const> LevelListKind::All()
{
    static constexpr const LevelListKind* Kinds[] = { &Normal, &Premium, &Events, &Challenge, &WhereIs };
    return Kinds;
}

} // namespace vistoro
