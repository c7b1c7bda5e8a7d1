#include "modes/events/EventsLevelsDataMgr.h"

#include "content/ResourceSubstitutionManager.h"
#include "core/CoreEvents.h"
#include "core/EventMgr.h"
#include "core/FileTools.h"
#include "core/GameLog.h"
#include "core/SerializeTools.h"
#include "core/TimeUtil.h"
#include "data/AllConfigManager.h"
#include "data/EventsDay.h"
#include "data/EventsRemoteConfig.h"
#include "data/GameConfig.h"
#include "data/GameGlobalData.h"
#include "data/PlayerDataMgr.h"
#include "engine/app/Random.h"
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"
#include "engine/storage/Preferences.h"
#include "engine/types/Type.h"
#include "modes/events/ThemeTypeMgr.h"

#include <algorithm>
#include <array>
#include <limits>

namespace vistoro {

namespace {

constexpr const char* LastLook = "events_time_stamp";
constexpr int TwoRounds = 15; // draws, in which every theme comes once at least

std::string FilePath()
{
    return engine::Folders::Persistent() + "/PlayerData/EventsTodayLevels.json";
}

std::size_t WantedCount(std::size_t available)
{
    const int wanted = GameConfig::GetConfig<EventsRemoteConfig>()->number_of_events_levels;
    return std::min(available, static_cast<std::size_t>(std::max(wanted, 0)));
}

} // namespace

void EventsTodayLevelsData::Describe(engine::Type<EventsTodayLevelsData>& type)
{
    type.Field("TheLargestStar", &EventsTodayLevelsData::TheLargestStar);
    type.Field("EventLevelDatas", &EventsTodayLevelsData::EventLevelDatas);
    type.Field("drawn", &EventsTodayLevelsData::drawn);
    type.Field("theme", &EventsTodayLevelsData::theme);
}

void EventsLevelsDataMgr::Init()
{
    EventMgr::Instance().AddListener<EventsConfigFetchedEvent>({ this, &EventsLevelsDataMgr::OnConfigFetched });
    EventMgr::Instance().AddListener<EventCacheNextMap>({ this, &EventsLevelsDataMgr::OnCacheNextMap });
}

/// The map that is about to be passed may open the events: their files can come meanwhile.
void EventsLevelsDataMgr::OnCacheNextMap(const EventCacheNextMap& event)
{
    const int passedMaps = GameGlobalData::Instance().GetViewIndex(EMainType::Free, event.mapID) + 1;
    const int needed = GameConfig::GetConfig<EventsRemoteConfig>()->number_of_levels_required_to_unlock_the_events;
    if (event.type == ELevelType::Find_It && passedMaps >= needed) {
        Initialize();
    }
}

void EventsLevelsDataMgr::Initialize()
{
    if (!isInitialized && !loading.IsRunning()) {
        loading = engine::Start(Load());
    }
}

engine::Task<> EventsLevelsDataMgr::Load()
{
    engine::Task<> lists = AllConfigManager::LoadEvents();
    co_await lists;
    GetTodayLevelsData();
    CheckLevelCount(); // the settings may have changed it before the levels were loaded
    isInitialized = true;
    auto waiting = OnInitialized;
    OnInitialized.Clear();
    waiting();
}

const EventsTodayLevelsData* EventsLevelsDataMgr::GetTodayLevelsData()
{
    JudgeItIsANewDay();
    if (!today && engine::Files::Exists(FilePath())) {
        if (auto saved = JsonParser::ToObject<EventsTodayLevelsData>(FileTools::ReadTextFile(FilePath()))) {
            // A game that was killed may have paid chests that this file doesn't know yet.
            const PlayerData& player = *PlayerDataMgr::Instance().playerData;
            if (player.EventsDrawn == saved->drawn) {
                saved->TheLargestStar = std::max(saved->TheLargestStar, player.EventsChests);
            }
            ThemeTypeMgr::Instance().KeepCurDayType(saved->theme); // its own file may be lost
            Begin(*std::move(saved));
        }
    }
    if (!today) {
        InitEventsTodayLevelsData();
    }
    return today ? &*today : nullptr;
}

void EventsLevelsDataMgr::JudgeItIsANewDay()
{
    const std::int64_t last = engine::Preferences::GetInt64(LastLook);
    if (EventsDay::Of(last) != EventsDay::Today()) {
        ResetEventsTodayLevelsData();
        ThemeTypeMgr::Instance().RefreshCurDayType();
    }
    // Last, or a game that is killed before the reset takes yesterday's chests for today's.
    engine::Preferences::SetInt64(LastLook, TimeUtil::GetCurrentTimeStamp());
}

void EventsLevelsDataMgr::ResetEventsTodayLevelsData()
{
    today.reset();
    if (engine::Files::Exists(FilePath())) {
        FileTools::DeleteFile(FilePath());
    }
}

void EventsLevelsDataMgr::InitEventsTodayLevelsData()
{
    std::vector<EventLevelData> levels = LevelsOfTheme();
    const auto config = AllConfigManager::eventsTypesLevelConfig();
    const bool hasThemes = config && !config->allThemeLevels.empty();
    for (int draws = 0; levels.empty() && hasThemes && draws < TwoRounds; ++draws) {
        ThemeTypeMgr::Instance().RefreshCurDayType(); // the list has no levels for this theme: the next one
        levels = LevelsOfTheme();
    }
    const std::size_t count = WantedCount(levels.size());
    if (count == 0) {
        return;
    }
    for (std::size_t i = 0; i < count; ++i) {
        const int other = engine::Random::Whole(static_cast<int>(i), static_cast<int>(levels.size()));
        std::swap(levels[i], levels[static_cast<std::size_t>(other)]);
    }
    levels.resize(count);
    Begin({ 0, std::move(levels), TimeUtil::GetCurrentTimeStamp() });
    Save();
}

void EventsLevelsDataMgr::CheckLevelCount()
{
    if (today) {
        const std::size_t count = today->EventLevelDatas.size();
        // A newer list may have fewer levels for this theme. A day that is drawn already keeps its own.
        if (count != WantedCount(std::max(count, LevelsOfTheme().size()))) {
            ForceRefreshTodayLevelData();
        }
    }
}

void EventsLevelsDataMgr::ForceRefreshTodayLevelData()
{
    ResetEventsTodayLevelsData();
    InitEventsTodayLevelsData();
}

std::vector<EventLevelData> EventsLevelsDataMgr::LevelsOfTheme()
{
    const auto config = AllConfigManager::eventsTypesLevelConfig();
    if (!config) {
        return {};
    }
    const int theme = static_cast<int>(ThemeTypeMgr::Instance().CurDayType());
    const auto found = std::ranges::find(config->allThemeLevels, theme, &EventsTypeLevel::ThemeType);
    auto levels = found == config->allThemeLevels.end() ? std::vector<EventLevelData>() : found->Levels;
    // This list may be newer than those of the maps, which were read at the start.
    const auto maps = AllConfigManager::NormalAndPremiumConfige();
    std::erase_if(levels, [&](const EventLevelData& level) { return maps->GetLevelIndex(level.map_id) < 0; });
    return levels;
}

void EventsLevelsDataMgr::ForgetLastLook()
{
    engine::Preferences::SetInt(LastLook, std::numeric_limits<int>::min());
}

void EventsLevelsDataMgr::SetTodayLevelData(int level1, int level2, int level3)
{
    ResetEventsTodayLevelsData();
    const std::vector<EventLevelData> levels = LevelsOfTheme();
    EventsTodayLevelsData chosen;
    chosen.drawn = TimeUtil::GetCurrentTimeStamp();
    for (const int place : { level1, level2, level3 }) {
        if (place < 0 || place >= static_cast<int>(levels.size())) {
            GameLog::LogError("超出可生成范围");
            return;
        }
        chosen.EventLevelDatas.push_back(levels[static_cast<std::size_t>(place)]);
    }
    Begin(std::move(chosen));
    Save();
}

void EventsLevelsDataMgr::Begin(EventsTodayLevelsData levels)
{
    today = std::move(levels);
    today->theme = ThemeTypeMgr::Instance().CurDayType();
    ResourceSubstitutionManager::Instance().SetEventsAsset(
        ThemeTypeMgr::Instance().CurDayName(), today->EventLevelDatas);
}

EventsRun EventsLevelsDataMgr::BeginRun()
{
    const EventsTodayLevelsData* levels = GetTodayLevelsData();
    return { EventsDay::Today(), levels ? levels->TheLargestStar : 0 };
}

void EventsLevelsDataMgr::EndRun(const EventsRun& run, int stars)
{
    PlayerDataMgr& player = PlayerDataMgr::Instance();
    const bool isBest =
        GetTodayLevelsData() != nullptr && run.day == EventsDay::Today() && stars > today->TheLargestStar;
    // The coins are on the disk before the day's record calls the chests won: a killed game loses none.
    const bool isSafe = player.SaveTogether([&](PlayerData& data) {
        for (int grade = run.chests + 1; grade <= stars; ++grade) {
            player.Owe(ChestCategory(grade), GameConfig::GetConfig<EventsRemoteConfig>()->ChestCoins(grade));
        }
        if (isBest) {
            data.EventsDrawn = today->drawn;
            data.EventsChests = stars;
        }
    });
    if (isBest) {
        today->TheLargestStar = stars;
        if (isSafe) { // else the next start takes them from the player's file
            Save();
        }
    }
}

std::string EventsLevelsDataMgr::ChestName(int grade)
{
    constexpr std::array Numbers { "one", "two", "three" };
    return Numbers.at(static_cast<std::size_t>(grade - 1));
}

void EventsLevelsDataMgr::Save() const
{
    FileTools::WriteTextFile(FilePath(), SerializeTools::JsonObjToString(*today));
}

} // namespace vistoro
