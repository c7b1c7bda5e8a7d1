#include "data/AllConfigManager.h"

#include "core/GameLog.h"
#include "data/AllConfigData.h"
#include "data/DamagedFile.h"
#include "data/NativeDataManager.h"
#include "data/SROptions.h"
#include "engine/app/App.h"
#include "engine/assets/Assets.h"
#include "engine/assets/DataAsset.h"
#include "engine/async/Routine.h"
#include "engine/storage/Files.h"

namespace vistoro {

namespace {

struct State {
    LevelLists lists;
    bool AllConfigLoaded = false;
};

State& TheState()
{
    return engine::PerRun<State>();
}

using Kind = LevelListKind;
using Kinds = std::vector<const Kind*>;

/// Reads the lists that were fetched; gives back those that were not. When one of the fetched
/// is broken all are forgotten, since they belong together.
Kinds ReadFetched(const std::string& path, const Kinds& kinds, LevelLists& lists)
{
    Kinds missing;
    try {
        const AllConfigData stored = AllConfigData::Read(path);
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
        engine::App::Guard([&] { engine::Files::Delete(path); });
        lists = {};
        const auto all = Kind::All();
        return { all.begin(), all.end() };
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

void ReadShipped(const std::vector<Shipped>& texts, LevelLists& lists)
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

/// Levels are played on maps. One whose map was taken back could never be opened, nor the challenges behind it.
void DropLevelsWithoutMap(LevelLists& lists)
{
    const auto maps = AllConfigManager::NormalAndPremiumConfige();
    if (lists.challenge != nullptr) {
        auto challenge = std::make_shared<ChallengeTypesLevelConfig>(*lists.challenge);
        for (ChallengeTypeLevel& type : challenge->allTypeBalloonLevels) {
            std::erase_if(type.Levels, [&](const auto& level) { return maps->GetLevelIndex(level.map_id) < 0; });
        }
        lists.challenge = std::move(challenge);
    }
    if (lists.whereIs != nullptr) {
        auto whereIs = std::make_shared<WhereIsTypesLevelConfig>(*lists.whereIs);
        std::erase_if(whereIs->allLevel, [&](const auto& level) { return maps->GetLevelIndex(level.mapID) < 0; });
        lists.whereIs = std::move(whereIs);
    }
}

/// Takes the fetched lists, where there are any, and the shipped ones for the others. One that
/// is missing or broken leaves the old one in place.
engine::Task<> Load(Kinds kinds)
{
    const auto read = std::make_shared<LevelLists>();
    const auto missing = std::make_shared<Kinds>();
    const engine::OnThread reading(
        [=, path = AllConfigManager::StoredPath()] { *missing = ReadFetched(path, kinds, *read); });
    co_await reading;
    if (!missing->empty()) {
        engine::Task<std::vector<Shipped>> loading = LoadShipped(*missing);
        const std::vector<Shipped> texts = co_await loading;
        const engine::OnThread readingShipped([=] { ReadShipped(texts, *read); });
        co_await readingShipped;
    }
    const auto take = [](auto& list, const auto& newer) { list = newer == nullptr ? list : newer; };
    LevelLists& lists = TheState().lists;
    take(lists.normal, read->normal);
    take(lists.premium, read->premium);
    lists.normalAndPremium = nullptr;
    DropLevelsWithoutMap(*read);
    take(lists.challenge, read->challenge);
    take(lists.whereIs, read->whereIs);
    take(lists.events, read->events);
}

} // namespace

void AllConfigManager::Init()
{
    engine::Start(LoadData());
}

engine::Task<> AllConfigManager::LoadData()
{
    engine::Task<> loading = Load({ &Kind::Normal, &Kind::Premium, &Kind::Challenge, &Kind::WhereIs });
    co_await loading;
    TheState().AllConfigLoaded = true;
}

engine::Task<> AllConfigManager::LoadEvents()
{
    return Load({ &Kind::Events });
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
    LevelLists& lists = TheState().lists;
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

bool AllConfigManager::IsDebug()
{
    return SROptions::IsOpenCheat() && SROptions::Current().ConfigEnv() == SROptions::CheatEnv::debug;
}

const char* AllConfigManager::GetMarkString()
{
    return IsDebug() ? "new_debug" : "new_release";
}

std::string AllConfigManager::StoredPath()
{
    return NativeDataManager::PathOf(GetMarkString());
}

} // namespace vistoro
