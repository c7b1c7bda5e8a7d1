/*
 * Carries asset requests from the call to the finished asset. `Start` puts a shared state into the
 * run's list and, where a shelf has the name and no hook is set for it, lets the file work begin.
 * `RunLoads` advances the listed loads until they end, then hands over the parts, marks them done
 * and calls the notices. Blocking calls pass by that list and go straight to `Finish`, where both
 * ways meet. Hooks set by address can make either way fail, but they delay only the listed loads.
 */
#include "engine/assets/Assets.h"

#include "engine/app/App.h"
#include "engine/app/Clock.h"
#include "engine/app/Log.h"
#include "engine/assets/Bundle.h"
#include "engine/assets/Catalogue.h"
#include "engine/assets/KeptAssets.h"
#include "engine/assets/LoadHooks.h"
#include "engine/async/MainThread.h"
#include "engine/scene/SceneData.h"
#include "engine/scene/Template.h"
#include "engine/types/EnumNames.h"

#include <algorithm>
#include <limits>
#include <map>

namespace engine {

// Shared by all copies of an `AssetLoad`, the one in the running list included, so a release or a
// result shows in each of them.
struct AssetLoadState {
    std::string address;
    AssetType type;
    Ref<Bundle> bundle;
    // Tells a load whose bundle has gone from one that never had a bundle; in both, `bundle` is
    // empty.
    bool isFromBundle = false;
    double startTime = 0;

    // A release before the end can't stop the load. `isReleased` remembers it, so that `RunLoads`
    // drops the result that arrives later.
    bool isDone = false, isReleased = false;
    Ref<Asset> result;
    std::vector<Callback<void(const AssetLoad&)>> notices;
    LoadProgress progress;
};

namespace {

struct Hook {
    bool fails = false;
    double delay = 0;
};

struct LoadState {
    std::vector<AssetLoad> running; ///< in the order of the requests
    // `std::less<>` allows the lookup by `string_view` in `FindHook` without building a string.
    std::map<std::string, Hook, std::less<>> hooks;
    bool arePicturesSkipped = false;
};

const Hook* FindHook(std::string_view address)
{
    const auto& hooks = PerRun<LoadState>().hooks;
    const auto found = hooks.find(address);
    return found == hooks.end() ? nullptr : &found->second;
}

std::string Describe(std::string_view address, AssetType type)
{
    std::string kind = EnumName(type);
    kind[0] = static_cast<char>(std::tolower(kind[0]));
    return "the " + kind + " '" + std::string(address) + "'";
}

// Asked anew on every call, because a bundle can close between two frames. Null means that nothing
// has this name with this type.
AssetShelf* ShelfFor(const AssetLoadState& load)
{
    if (load.isFromBundle) {
        return load.bundle && load.bundle->Shelf().Has(load.address, load.type) ? &load.bundle->Shelf() : nullptr;
    }
    return Catalogue::ShelfWith(load.address, load.type);
}

/// The asset itself, now; one error line in every case that gives none.
Ref<Asset> Finish(AssetShelf* shelf, std::string_view address, AssetType type)
{
    const Hook* hook = FindHook(address);
    if (shelf == nullptr || (hook != nullptr && hook->fails)) {
        // The ending is added only when no shelf was found, so a failure forced by a hook reads
        // differently. Errors of damaged files come from the shelf's `Get`.
        Log::Error("Cannot load " + Describe(address, type) + (shelf == nullptr ? ": there is none" : ""));
        return {};
    }
    return shelf->Get(address, type);
}

/// True when the load has nothing more to wait for.
bool Advance(AssetLoadState& load)
{
    if (load.isFromBundle && !load.bundle) {
        return true; // whoever closed the bundle no longer wants what is in it
    }
    const Hook* hook = FindHook(load.address);
    // A load started at 10 with a delay of 0.5 is held back until the clock shows 10.5. The hook
    // is looked up each time, so clearing it lets a waiting load go on.
    if (hook != nullptr && Clock::Time() < load.startTime + hook->delay) {
        return false;
    }
    AssetShelf* shelf = ShelfFor(load);
    if (shelf != nullptr && (hook == nullptr || !hook->fails)) {
        const auto& works = load.progress.works;
        // `Prepare` runs again only when all file work known so far is done. That call may find
        // further files to wait for, so a load can pass here several times.
        if (!std::all_of(works.begin(), works.end(), [](const auto& work) { return work->IsDone(); })) {
            return false;
        }
        LoadProgress next; // what it has got so far stays held meanwhile
        // The shelf keeps only weak pointers to works. Without this copy the finished ones could
        // vanish before `Prepare` or `Get` uses them.
        next.works = load.progress.works;
        shelf->Prepare(load.address, load.type, next);
        load.progress = std::move(next);
        if (!load.progress.isReady) {
            return false;
        }
    }
    // Also reached without a shelf or with a failing hook; `Finish` then logs the error, and the
    // load ends with an empty result.
    load.result = Finish(shelf, load.address, load.type);
    return true;
}

/// What a template was loaded with stays with it, so that making copies never blocks.
void PassOnParts(const Ref<Asset>& asset, std::vector<Ref<Asset>> parts)
{
    // The asset may be among its own parts, and holding itself would keep it alive for good. For
    // an empty asset both casts give null and the parts are dropped.
    std::erase(parts, asset);
    if (auto* templ = dynamic_cast<Template*>(asset.Get())) {
        templ->Hold(std::move(parts));
    } else if (auto* scene = dynamic_cast<SceneData*>(asset.Get())) {
        scene->Hold(std::move(parts));
    }
}

} // namespace

bool AssetLoad::IsDone() const
{
    // A default-made load has no state and counts as ended, so waiting for it can't hang.
    return state == nullptr || state->isDone;
}
bool AssetLoad::Succeeded() const
{
    return static_cast<bool>(Result());
}
const std::string& AssetLoad::Address() const
{
    static const std::string none;
    return state == nullptr ? none : state->address;
}
Ref<Asset> AssetLoad::Result() const
{
    return state == nullptr ? Ref<Asset>() : state->result;
}

void AssetLoad::OnEnd(Callback<void(const AssetLoad&)> notice) const
{
    if (IsDone()) {
        // The copy of the load keeps its state alive until the posted call has run.
        MainThread::Post([load = *this, notice = std::move(notice)] { notice(load); });
    } else {
        state->notices.push_back(std::move(notice));
    }
}

void AssetLoad::Release()
{
    if (state != nullptr) {
        state->isReleased = true;
        state->result = nullptr;
    }
}

bool AssetGroup::IsDone() const
{
    // An empty group is done at once.
    return std::all_of(loads.begin(), loads.end(), [](const AssetLoad& load) { return load.IsDone(); });
}

void WaitFor(Run& run, std::coroutine_handle<> task, const AssetLoad& wait)
{
    WaitFor(run, task, Until([wait] { return wait.IsDone(); }));
}
void WaitFor(Run& run, std::coroutine_handle<> task, const AssetGroup& wait)
{
    WaitFor(run, task, Until([wait] { return wait.IsDone(); }));
}

AssetLoad Assets::Start(std::string address, AssetType type, const Ref<Bundle>& bundle, bool isFromBundle)
{
    AssetLoad load;
    load.state = std::make_shared<AssetLoadState>();
    load.state->address = std::move(address);
    load.state->type = type;
    load.state->bundle = bundle;
    load.state->isFromBundle = isFromBundle;
    load.state->startTime = Clock::Time();
    PerRun<LoadState>().running.push_back(load);
    // With a hook set, no file work starts here; `Advance` begins it once the delay has passed.
    if (AssetShelf* shelf = ShelfFor(*load.state); shelf != nullptr && FindHook(load.Address()) == nullptr) {
        shelf->Prepare(load.Address(), type, load.state->progress); // the other threads begin at once
    }
    return load;
}

AssetLoad Assets::Load(std::string address, AssetType type)
{
    return Start(std::move(address), type, {}, false);
}

AssetLoad Bundle::Load(std::string name, AssetType type)
{
    return Assets::Start(std::move(name), type, this, true);
}

void Assets::RunLoads()
{
    auto& running = PerRun<LoadState>().running;
    std::vector<AssetLoad> ended;
    // Goes over a copy, since adding to `running` could move its elements during the loop. The
    // copies share their states with the originals.
    for (const AssetLoad& load : std::vector(running)) { // new ones may join meanwhile
        bool isOver = true; // a load that raises a failure is over too
        App::Guard([&] { isOver = Advance(*load.state); });
        if (isOver) {
            ended.push_back(load);
        }
    }
    // Compares states, not addresses: the same address may be requested twice, with only one of
    // the two loads ended.
    std::erase_if(running, [&](const AssetLoad& load) {
        return std::any_of(
            ended.begin(), ended.end(), [&](const AssetLoad& other) { return other.state == load.state; });
    });
    for (const AssetLoad& load : ended) {
        AssetLoadState& state = *load.state;
        LoadProgress progress = std::move(state.progress);
        PassOnParts(state.result, std::move(progress.parts));
        // Must come before the notices: they see a finished load, and an `OnEnd` called from one
        // of them is posted instead of joining a list that was already taken.
        state.isDone = true;
        if (state.isReleased) {
            state.result = nullptr;
        }
        // Each notice has its own guard, so one that raises a failure doesn't keep the others from
        // being called.
        for (const auto& notice : std::exchange(state.notices, {})) {
            App::Guard([&] { notice(load); });
        }
    }
}

Ref<Asset> Assets::LoadNow(std::string_view address, AssetType type)
{
    return Finish(Catalogue::ShelfWith(address, type), address, type);
}

bool Assets::Has(std::string_view address, AssetType type)
{
    return Catalogue::ShelfWith(address, type) != nullptr;
}

std::vector<std::string> Assets::List(AssetType type, const std::vector<std::string>& labels)
{
    std::vector<std::string> found;
    for (const auto& shelf : Catalogue::Shelves()) {
        // Goes shelf by shelf without removing duplicates, so an address that two shelves list
        // appears twice.
        for (std::string& address : shelf->List(type, labels)) {
            found.push_back(std::move(address));
        }
    }
    return found;
}

AssetGroup Assets::LoadAll(AssetType type, const std::vector<std::string>& labels)
{
    std::vector<AssetLoad> loads;
    for (std::string& address : List(type, labels)) {
        loads.push_back(Load(std::move(address), type));
    }
    return AssetGroup(std::move(loads));
}

std::optional<std::string> Assets::PackagedText(std::string_view name)
{
    // Asked first because `LoadNow` logs an error for an unknown name, while here a missing text
    // is an ordinary answer.
    if (!Has(name, AssetType::Text)) {
        return {};
    }
    const Ref<TextAsset> text = LoadNow<TextAsset>(name);
    return text ? std::optional(text->Text()) : std::nullopt;
}

void Assets::ReleaseUnused()
{
    KeptAssets::DestroyUnheld();
}

void LoadHooks::Fail(std::string address)
{
    // Creates the hook if there is none; a delay set earlier for this address stays.
    PerRun<LoadState>().hooks[std::move(address)].fails = true;
}
void LoadHooks::Delay(std::string address, double seconds)
{
    PerRun<LoadState>().hooks[std::move(address)].delay = seconds;
}
void LoadHooks::Hold(std::string address)
{
    // No clock time reaches infinity, so the load waits until the hook is cleared or given another
    // delay.
    Delay(std::move(address), std::numeric_limits<double>::infinity());
}
void LoadHooks::SkipPictures()
{
    PerRun<LoadState>().arePicturesSkipped = true;
}
bool LoadHooks::ArePicturesSkipped()
{
    return PerRun<LoadState>().arePicturesSkipped;
}
void LoadHooks::Clear(std::string_view address)
{
    auto& hooks = PerRun<LoadState>().hooks;
    // Loads held by this hook go on with the next `RunLoads`. An address without a hook is
    // ignored.
    if (const auto found = hooks.find(address); found != hooks.end()) {
        hooks.erase(found);
    }
}

} // namespace engine
