#include "content/LevelListsUpdate.h"

#include "content/ConfigIndependentAssets.h"
#include "content/DownloadCache.h"
#include "content/TypesMapConfig.h"
#include "core/GameLog.h"
#include "core/SerializeTools.h"
#include "data/AllConfigData.h"
#include "data/AllConfigManager.h"
#include "data/CDNConst.h"
#include "data/NativeDataManager.h"
#include "engine/app/App.h"
#include "engine/async/Routine.h"
#include "engine/storage/Files.h"

#include <algorithm>
#include <filesystem>

namespace vistoro {

namespace {

struct State {
    engine::Action completeAction; // of the player who waits for an update
    std::vector<std::unique_ptr<ConfigIndependentAssets>> fetched; // in the order of the kinds
    int update = 0; // counts up when newer ones take their place
};

State& TheState()
{
    return engine::PerRun<State>();
}

/// Where the newest list of this kind lies.
const std::string& PathOf(const LevelListKind& kind, const TypesMapConfig& config)
{
    using Path = std::string TypesMapConfig::*;
    const struct {
        const LevelListKind* kind;
        Path release, debug;
    } paths[] = {
        { &LevelListKind::Normal, &TypesMapConfig::normal, &TypesMapConfig::normal_debug },
        { &LevelListKind::Premium, &TypesMapConfig::premium, &TypesMapConfig::premium_debug },
        { &LevelListKind::Events, &TypesMapConfig::events, &TypesMapConfig::events_debug },
        { &LevelListKind::Challenge, &TypesMapConfig::challenge, &TypesMapConfig::challenge_debug },
        { &LevelListKind::WhereIs, &TypesMapConfig::where_is, &TypesMapConfig::where_is_debug },
    };
    const auto* known = std::ranges::find(paths, &kind, [](const auto& path) { return path.kind; });
    return config.*(AllConfigManager::IsDebug() ? known->debug : known->release);
}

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

FileCheck CheckOf(const LevelListKind* kind)
{
    return [kind](std::span<const std::uint8_t> file) {
        LevelLists checked;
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
        const AllConfigData stored = AllConfigData::Read(path);
        if (std::ranges::all_of(LevelListKind::All(), [&](const LevelListKind* kind) {
                return !(stored.*kind->data).empty() && stored.*kind->generation == lists.*kind->generation;
            })) {
            return gathered;
        }
    } catch (const engine::Failure&) { // it is written anew
    }
    for (std::size_t i = 0; i < files.size(); ++i) {
        try {
            std::string& text = lists.*LevelListKind::All()[i]->data;
            text = engine::Files::ReadText(files[i]);
            LevelLists checked;
            LevelListKind::All()[i]->read(checked, text);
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
    for (std::size_t i = 0; i < LevelListKind::All().size(); ++i) {
        files.push_back(TheState().fetched[i]->UsablePath());
        lists.*LevelListKind::All()[i]->generation = TheState().fetched[i]->Generation();
    }
    const std::string path = AllConfigManager::StoredPath();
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

void LevelListsUpdate::Fetch(const TypesMapConfig& config, engine::Action callback)
{
    State& state = TheState();
    if (callback) {
        state.completeAction = std::move(callback);
    }
    std::vector<std::unique_ptr<ConfigIndependentAssets>> lists;
    for (const LevelListKind* kind : LevelListKind::All()) {
        const std::string& path = PathOf(*kind, config);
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
        if (state.completeAction) {
            list->TryMoveFirst();
        }
    }
    StoreWhenComplete(); // they may be here already
}

} // namespace vistoro
