#include "data/AllConfigManager.h"

#include "content/ConfigIndependentAssets.h"
#include "content/DownloadCache.h"
#include "core/FileTools.h"
#include "core/GameLog.h"
#include "core/SerializeTools.h"
#include "data/AllConfigData.h"
#include "data/CDNConst.h"
#include "data/DamagedFile.h"
#include "data/GameConfig.h"
#include "data/NativeDataManager.h"
#include "data/SROptions.h"
#include "data/TypesMapConfig.h"
#include "engine/app/App.h"
#include "engine/assets/Assets.h"
#include "engine/assets/DataAsset.h"
#include "engine/async/Routine.h"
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
    int update = 0; // counts up when newer ones take their place
};

State& TheState()
{
    return engine::PerRun<State>();
}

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

// Reading the text of a list, on a worker: long ones take a while. Whatever is wrong is raised.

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

/// Where each list comes from and where it goes.
struct Kind {
    const char* name; // of the shipped copy
    void (*read)(Lists& lists, const std::string& text);
    std::string AllConfigData::*data;
    std::string AllConfigData::*generation;
    std::string TypesMapConfig::*path;
    std::string TypesMapConfig::*debugPath;
};

const Kind Normal { "normal", [](Lists& lists, const std::string& text) { lists.normal = ReadFreeMaps(text); },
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

constexpr const Kind* All[] = { &Normal, &Premium, &Events, &Challenge, &WhereIs };
using Kinds = std::vector<const Kind*>;

std::string StoredPath()
{
    return NativeDataManager::PathOf(AllConfigManager::GetMarkString());
}

AllConfigData ReadStored(const std::string& path)
{
    return engine::Files::Exists(path) ? SerializeTools::JsonStringToObj<AllConfigData>(engine::Files::ReadText(path))
                                       : AllConfigData();
}

/// Reads the lists that were fetched; gives back those that were not. When one of the fetched
/// is broken all are forgotten, since they belong together.
Kinds ReadFetched(const std::string& path, const Kinds& kinds, Lists& lists)
{
    Kinds missing;
    try {
        const AllConfigData stored = ReadStored(path);
        for (const Kind* kind : kinds) {
            if (const std::string& text = stored.*kind->data; !text.empty()) {
                GameLog::Log("读取本地的配置");
                kind->read(lists, text);
            } else {
                missing.push_back(kind);
            }
        }
        return missing;
    } catch (const engine::FileFailure& failure) { // it may be sound: the next start has another try
        GameLog::LogError(failure.what());
        lists = {};
        return kinds;
    } catch (...) {
        SetDamagedFileAside(path, std::current_exception());
        FileTools::DeleteFile(path);
        lists = {};
        return { std::begin(All), std::end(All) };
    }
}

struct Shipped {
    const Kind* kind;
    std::string address, text;
};

engine::Task<std::vector<Shipped>> LoadShipped(Kinds kinds)
{
    std::vector<engine::AssetLoad> loads;
    for (const Kind* kind : kinds) {
        GameLog::Log("读取包里的配置");
        loads.push_back(engine::Assets::Load(std::string("LevelConfigs/") + kind->name, engine::AssetType::Text));
    }
    const engine::AssetGroup group(loads);
    co_await group;
    std::vector<Shipped> texts;
    for (std::size_t i = 0; i < loads.size(); ++i) {
        if (const auto text = loads[i].Get<engine::TextAsset>()) {
            texts.push_back({ kinds[i], loads[i].Address(), text->Text() });
        } else {
            GameLog::LogError("配置不存在 " + loads[i].Address());
        }
    }
    co_return texts;
}

void ReadShipped(const std::vector<Shipped>& texts, Lists& lists)
{
    for (const Shipped& shipped : texts) {
        try {
            shipped.kind->read(lists, shipped.text);
            GameLog::Log("thisTypeLevelConfig", "从包内资源读取关卡配置");
        } catch (const engine::Failure& failure) {
            GameLog::LogError(shipped.address + ": " + failure.what());
        }
    }
}

/// Takes the fetched lists, where there are any, and the shipped ones for the others. One that
/// is missing or broken leaves the old one in place.
engine::Task<> Load(Kinds kinds)
{
    const auto read = std::make_shared<Lists>();
    const auto missing = std::make_shared<Kinds>();
    const engine::OnThread reading([=, path = StoredPath()] { *missing = ReadFetched(path, kinds, *read); });
    co_await reading;
    if (!missing->empty()) {
        engine::Task<std::vector<Shipped>> loading = LoadShipped(*missing);
        const std::vector<Shipped> texts = co_await loading;
        const engine::OnThread readingShipped([=] { ReadShipped(texts, *read); });
        co_await readingShipped;
    }
    const auto take = [](auto& list, const auto& newer) { list = newer == nullptr ? list : newer; };
    Lists& lists = TheState().lists;
    take(lists.normal, read->normal);
    take(lists.premium, read->premium);
    take(lists.challenge, read->challenge);
    take(lists.whereIs, read->whereIs);
    take(lists.events, read->events);
    lists.normalAndPremium = nullptr;
}

// Fetching newer lists.

/// What the path says of its generation; empty: it has none. One that can't be part of a file
/// name gets another that can, the same for the same one.
std::string GenerationOf(const std::string& path)
{
    constexpr std::string_view Key = "generation=";
    const auto key = path.find(Key);
    if (key == path.npos) {
        return {};
    }
    const std::string generation = path.substr(key + Key.size(), path.find('&', key) - key - Key.size());
    return generation.empty() || NativeDataManager::IsSafeName(generation)
        ? generation
        : std::to_string(std::hash<std::string>()(generation));
}

FileCheck CheckOf(const Kind* kind)
{
    return [kind](std::span<const std::uint8_t> file) {
        Lists checked;
        kind->read(checked, { file.begin(), file.end() });
    };
}

/// What a worker makes of the lists in the cache.
struct Gathered {
    std::string record; // with all of them; empty: that is stored already
    std::vector<std::string> damaged; // files
};

Gathered Gather(AllConfigData lists, const std::string& path, const std::vector<std::string>& files)
{
    Gathered gathered;
    try {
        const AllConfigData stored = ReadStored(path);
        if (std::ranges::all_of(All, [&](const Kind* kind) {
                return !(stored.*kind->data).empty() && stored.*kind->generation == lists.*kind->generation;
            })) {
            return gathered;
        }
    } catch (const engine::Failure&) { // it is written anew
    }
    for (std::size_t i = 0; i < files.size(); ++i) {
        try {
            std::string& text = lists.*All[i]->data;
            text = engine::Files::ReadText(files[i]);
            Lists checked;
            All[i]->read(checked, text);
        } catch (const engine::Failure& reason) {
            GameLog::LogError(files[i] + ": " + reason.what());
            gathered.damaged.push_back(files[i]);
        }
    }
    gathered.record = SerializeTools::JsonObjToString(lists);
    return gathered;
}

/// All lists are here: they go into the file from which the next load takes them. Those that
/// can't be read are deleted and come anew with the next update.
engine::Task<> Store()
{
    const int update = TheState().update;
    AllConfigData lists;
    std::vector<std::string> files;
    for (std::size_t i = 0; i < std::size(All); ++i) {
        files.push_back(TheState().fetched[i]->UsablePath());
        lists.*All[i]->generation = TheState().fetched[i]->Generation();
    }
    const std::string path = StoredPath();
    const auto gathered = std::make_shared<Gathered>();
    const engine::OnThread gathering([=] { *gathered = Gather(lists, path, files); });
    co_await gathering;
    std::for_each(gathered->damaged.begin(), gathered->damaged.end(), &DownloadCache::Delete);
    if (!gathered->damaged.empty() || TheState().update != update) {
        co_return;
    }
    if (!gathered->record.empty()) {
        const engine::FileWrite writing = engine::Files::WriteLater(path, std::move(gathered->record));
        co_await writing;
    }
    if (TheState().update != update) {
        co_return;
    }
    for (const std::string& file : engine::Files::ListFiles(std::filesystem::path(files[0]).parent_path())) {
        if (std::find(files.begin(), files.end(), file) == files.end()) {
            DownloadCache::Delete(file);
        }
    }
    std::exchange(TheState().completeAction, {})();
}

void StoreWhenComplete()
{
    const auto isHere = [](const auto& list) { return list->IsAvailable(); };
    if (std::ranges::all_of(TheState().fetched, isHere)) {
        engine::Start(Store());
    }
}

} // namespace

void AllConfigManager::Init()
{
    engine::Start(LoadData());
}

engine::Task<> AllConfigManager::LoadData()
{
    engine::Task<> loading = Load({ &Normal, &Premium, &Challenge, &WhereIs });
    co_await loading;
    TheState().AllConfigLoaded = true;
}

engine::Task<> AllConfigManager::LoadEvents()
{
    return Load({ &Events });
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
            CDNConst::UrlBase() + "/" + path, std::string(kind->name) + ".json", GenerationOf(path), CheckOf(kind)));
    }
    const auto isSame = [](const auto& one, const auto& other) { return one->LocalPath() == other->LocalPath(); };
    if (!std::equal(lists.begin(), lists.end(), state.fetched.begin(), state.fetched.end(), isSame)) {
        for (const auto& old : state.fetched) {
            old->TryCancelDownload();
        }
        state.fetched = std::move(lists);
        ++state.update;
        for (const auto& list : state.fetched) {
            list->OnAssetSaveComplete.Add(engine::Action(&StoreWhenComplete));
        }
    }
    for (const auto& list : state.fetched) {
        list->TryDownLoad();
    }
    StoreWhenComplete(); // they may be here already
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
