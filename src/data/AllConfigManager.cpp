#include "data/AllConfigManager.h"

#include "content/ConfigIndependentAssets.h"
#include "content/DownloadCache.h"
#include "content/GameAssetMgr.h"
#include "core/GameLog.h"
#include "core/SerializeTools.h"
#include "data/AllConfigData.h"
#include "data/CDNConst.h"
#include "data/DamagedFile.h"
#include "data/GameConfig.h"
#include "data/NativeDataManager.h"
#include "data/SROptions.h"
#include "data/TypesMapConfig.h"
#include "engine/storage/Files.h"

#include <algorithm>
#include <filesystem>

namespace vistoro {

namespace {

struct Lists {
    std::shared_ptr<const MainConfige> normal, premium, normalAndPremium;
    std::shared_ptr<const ChallengeTypesLevelConfig> challenge;
    std::shared_ptr<const WhereIsTypesLevelConfig> whereIs;
    std::shared_ptr<const EventsTypesLevelConfig> events;
};

struct State {
    Lists lists;
    bool AllConfigLoaded = false;
    engine::Action completeAction; // of the player who waits for an update
    std::vector<std::unique_ptr<ConfigIndependentAssets>> fetched; // in the order of `All`
};

State& TheState()
{
    return engine::PerRun<State>();
}

/// Names from a list become parts of paths. Says which one can't.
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

// Reading the text of a list. Whatever is wrong with it is raised.

std::shared_ptr<const MainConfige> ReadMaps(const std::string& text)
{
    auto maps = std::make_shared<MainConfige>(SerializeTools::JsonStringToObj<MainConfige>(text));
    maps->DropUnusable();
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
            return !AreUsable({ level.map_id, level.level_id, level.adapter.name, level.adapter.a_g, level.thumbnail });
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
        if (AreUsable({ card, asset.name, asset.a_g })) {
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
            return !AreUsable({ level.map_id, level.scene_id, level.adapter.name, level.adapter.a_g });
        });
    }
    return std::make_shared<const EventsTypesLevelConfig>(std::move(config));
}

/// Where each list comes from and where it goes.
struct Kind {
    const char* name; // of the shipped copy
    void (*read)(Lists& lists, const std::string& text);
    std::string AllConfigData::*data;
    std::string AllConfigData::*generation;
    std::string TypesMapConfig::*path;
    std::string TypesMapConfig::*debugPath;
};

const Kind Normal { "normal", [](Lists& lists, const std::string& text) { lists.normal = ReadMaps(text); },
    &AllConfigData::normalData, &AllConfigData::normalGeneration, &TypesMapConfig::normal,
    &TypesMapConfig::normal_debug };
const Kind Premium { "premium", [](Lists& lists, const std::string& text) { lists.premium = ReadMaps(text); },
    &AllConfigData::premiumData, &AllConfigData::premiumGeneration, &TypesMapConfig::premium,
    &TypesMapConfig::premium_debug };
const Kind Challenge { "Challenge",
    [](Lists& lists, const std::string& text) { lists.challenge = ReadChallenges(text); },
    &AllConfigData::challengeData, &AllConfigData::challengeGeneration, &TypesMapConfig::challenge,
    &TypesMapConfig::challenge_debug };
const Kind WhereIs { "WhereIs", [](Lists& lists, const std::string& text) { lists.whereIs = ReadWhereIs(text); },
    &AllConfigData::whereIsData, &AllConfigData::whereIsGeneration, &TypesMapConfig::where_is,
    &TypesMapConfig::where_is_debug };
const Kind Events { "Events", [](Lists& lists, const std::string& text) { lists.events = ReadEvents(text); },
    &AllConfigData::eventsData, &AllConfigData::eventsGeneration, &TypesMapConfig::events,
    &TypesMapConfig::events_debug };

std::shared_ptr<AllConfigData> Stored()
{
    return NativeDataManager::GetNativeData<AllConfigData>(AllConfigManager::GetMarkString());
}

/// A list that is missing or broken leaves the old one in place.
void LoadPackaged(Lists& lists, const Kind& kind)
{
    GameLog::Log("读取包里的配置");
    const std::string address = std::string("LevelConfigs/") + kind.name;
    const engine::Ref<engine::TextAsset> text = GameAssetMgr::Instance()->LoadAsset<engine::TextAsset>(address);
    if (!text) {
        GameLog::LogError("配置不存在 " + address);
        return;
    }
    try {
        kind.read(lists, text->Text());
        GameLog::Log("thisTypeLevelConfig", "从包内资源读取关卡配置");
    } catch (const engine::Failure& failure) {
        GameLog::LogError(address + ": " + failure.what());
    }
}

/// Takes the fetched lists, where there are any, and the shipped ones for the others.
/// When one of the fetched is broken all are forgotten, since they belong together:
/// false, and nothing was taken.
bool Load(Lists& lists, std::initializer_list<const Kind*> kinds)
{
    const std::shared_ptr<AllConfigData> stored = Stored();
    Lists read = lists;
    try {
        for (const Kind* kind : kinds) {
            if (const std::string& text = (*stored).*kind->data; !text.empty()) {
                GameLog::Log("读取本地的配置");
                kind->read(read, text);
            } else {
                LoadPackaged(read, *kind);
            }
        }
    } catch (...) {
        SetDamagedFileAside(stored->FilePath(), std::current_exception());
        NativeDataManager::DeleteData(stored->FileName());
        NativeDataManager::GetNativeData<AllConfigData>(stored->FileName(), true);
        return false;
    }
    lists = read;
    lists.normalAndPremium = nullptr;
    return true;
}

// Fetching newer lists.

/// What the path says of its generation; empty: nothing that can be used.
std::string GenerationOf(const std::string& path)
{
    constexpr std::string_view Key = "generation=";
    const auto key = path.find(Key);
    const std::string generation = key == path.npos ? std::string() : path.substr(key + Key.size());
    return NativeDataManager::IsSafeName(generation) ? generation : std::string();
}

constexpr const Kind* All[] = { &Normal, &Premium, &Events, &Challenge, &WhereIs };

/// Once all are here they go into the record, from which the next load takes them. One that
/// can't be read is forgotten and comes anew with the next update.
void OnListSaved()
{
    State& state = TheState();
    const auto isHere = [](const auto& list) { return list->IsAvailable(); };
    if (!std::all_of(state.fetched.begin(), state.fetched.end(), isHere)) {
        return;
    }
    const std::shared_ptr<AllConfigData> stored = Stored();
    std::vector<std::string> texts, files;
    for (std::size_t i = 0; i < std::size(All); ++i) {
        files.push_back(state.fetched[i]->UsablePath());
        try {
            texts.push_back(engine::Files::ReadText(files.back()));
            Lists checked;
            All[i]->read(checked, texts.back());
        } catch (const engine::Failure& reason) {
            GameLog::LogError(state.fetched[i]->Url() + " 资源下载失败: " + reason.what());
            DownloadCache::Delete(files.back());
            return;
        }
    }
    for (std::size_t i = 0; i < std::size(All); ++i) {
        (*stored).*All[i]->data = std::move(texts[i]);
        (*stored).*All[i]->generation = state.fetched[i]->Generation();
    }
    stored->Save(true);
    for (const std::string& file : engine::Files::ListFiles(std::filesystem::path(files[0]).parent_path())) {
        if (std::find(files.begin(), files.end(), file) == files.end()) {
            DownloadCache::Delete(file);
        }
    }
    std::exchange(state.completeAction, {})();
}

bool IsStored(const std::vector<std::unique_ptr<ConfigIndependentAssets>>& lists)
{
    const std::shared_ptr<AllConfigData> stored = Stored();
    for (std::size_t i = 0; i < std::size(All); ++i) {
        if (((*stored).*All[i]->data).empty() || (*stored).*All[i]->generation != lists[i]->Generation()) {
            return false;
        }
    }
    return true;
}

} // namespace

void AllConfigManager::Init()
{
    LoadData();
}

void AllConfigManager::LoadData()
{
    const auto kinds = { &Normal, &Premium, &Challenge, &WhereIs };
    State& state = TheState();
    if (!Load(state.lists, kinds)) {
        Load(state.lists, kinds); // now there are only the shipped ones
    }
    state.AllConfigLoaded = true;
}

void AllConfigManager::LoadEvents()
{
    Lists& lists = TheState().lists;
    if (!Load(lists, { &Events })) {
        LoadData();
        Load(lists, { &Events });
    }
}

bool AllConfigManager::AllConfigLoaded()
{
    return TheState().AllConfigLoaded;
}

std::shared_ptr<const MainConfige> AllConfigManager::NormalConfige()
{
    return TheState().lists.normal;
}
std::shared_ptr<const MainConfige> AllConfigManager::PremiumConfige()
{
    return TheState().lists.premium;
}
std::shared_ptr<const ChallengeTypesLevelConfig> AllConfigManager::challengeTypesLevelConfig()
{
    return TheState().lists.challenge;
}
std::shared_ptr<const WhereIsTypesLevelConfig> AllConfigManager::whereIsTypesLevelConfig()
{
    return TheState().lists.whereIs;
}
std::shared_ptr<const EventsTypesLevelConfig> AllConfigManager::eventsTypesLevelConfig()
{
    return TheState().lists.events;
}

std::shared_ptr<const MainConfige> AllConfigManager::NormalAndPremiumConfige()
{
    Lists& lists = TheState().lists;
    if (lists.normalAndPremium == nullptr) {
        auto both = std::make_shared<MainConfige>();
        for (const auto& maps : { lists.normal, lists.premium }) {
            if (maps != nullptr) {
                const auto& levels = maps->LevelsData();
                both->new_level_datas.insert(both->new_level_datas.end(), levels.begin(), levels.end());
            }
        }
        lists.normalAndPremium = std::move(both);
    }
    return lists.normalAndPremium;
}

void AllConfigManager::OnFetchConfigSuccess(const TypesMapConfig& config, engine::Action callback)
{
    State& state = TheState();
    if (callback) {
        state.completeAction = std::move(callback);
    }
    std::vector<std::unique_ptr<ConfigIndependentAssets>> lists;
    for (const Kind* kind : All) {
        const std::string& path = config.*(IsDebug() ? kind->debugPath : kind->path);
        lists.push_back(std::make_unique<ConfigIndependentAssets>(
            CDNConst::UrlBase() + "/" + path, std::string(kind->name) + ".json", GenerationOf(path)));
    }
    const auto isSame = [](const auto& one, const auto& other) { return one->LocalPath() == other->LocalPath(); };
    if (!std::equal(lists.begin(), lists.end(), state.fetched.begin(), state.fetched.end(), isSame)) {
        for (const auto& old : state.fetched) {
            old->TryCancelDownload();
        }
        state.fetched = std::move(lists);
        for (const auto& list : state.fetched) {
            list->OnAssetSaveComplete.Add(engine::Action(&OnListSaved));
        }
    }
    for (const auto& list : state.fetched) {
        list->TryDownLoad();
    }
    if (IsStored(state.fetched)) {
        std::exchange(state.completeAction, {})();
    } else {
        OnListSaved(); // they may be here already
    }
}

bool AllConfigManager::IsDebug()
{
    return SROptions::IsOpenCheat() && SROptions::Current().ConfigEnv() == SROptions::CheatEnv::debug;
}

const char* AllConfigManager::GetMarkString()
{
    return IsDebug() ? "new_debug" : "new_release";
}

} // namespace vistoro
