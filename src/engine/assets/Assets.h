#pragma once

#include "engine/assets/Asset.h"
#include "engine/async/Waits.h"
#include "engine/types/Callback.h"

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

enum class AssetType { Sprite, Texture, Text, Font, Sound, Data, Template, Scene, Atlas };

/// A plain text, JSON files among them.
class TextAsset : public Asset {
public:
    explicit TextAsset(std::string text) : text(std::move(text)) { }
    const std::string& Text() const { return text; }

private:
    std::string text;
};

class Bundle;
struct AssetLoadState;

/// One request for an asset. It holds the asset until it is released or dropped.
/// Awaiting it ends when the load has ended, with or without success.
class AssetLoad : public Wait {
public:
    bool IsDone() const;
    bool Succeeded() const;
    const std::string& Address() const;
    Ref<Asset> Result() const; ///< empty before the end, after a failure and after `Release`
    template <class A> Ref<A> Get() const { return dynamic_cast<A*>(Result().Get()); }
    /// Called once on the main thread when the load ends, also with a failure;
    /// in a later frame, even when the asset is there already.
    void OnEnd(Callback<void(const AssetLoad&)> notice) const;
    void Release();

    bool IsOver() const { return IsDone(); }

private:
    friend class Assets;
    friend class Bundle;
    std::shared_ptr<AssetLoadState> state;
};

/// Several loads that are awaited as one.
class AssetGroup : public Wait {
public:
    AssetGroup() = default;
    explicit AssetGroup(std::vector<AssetLoad> loads) : loads(std::move(loads)) { }
    const std::vector<AssetLoad>& Loads() const { return loads; }
    bool IsDone() const; ///< all have ended

    bool IsOver() const { return IsDone(); }

private:
    std::vector<AssetLoad> loads;
};

void WaitFor(Run& run, std::coroutine_handle<> task, const AssetLoad& wait);
void WaitFor(Run& run, std::coroutine_handle<> task, const AssetGroup& wait);

/// The shipped assets, by address. The catalogue maps each address (case exact)
/// to a file, its type and its labels. A missing or damaged file is an ordinary
/// result: one error line with its name, and an empty reference.
class Assets {
public:
    static AssetLoad Load(std::string address, AssetType type);
    /// Blocking. Works at any time, also while the same address is being loaded.
    static Ref<Asset> LoadNow(std::string_view address, AssetType type);
    template <class A> static AssetLoad Load(std::string address) { return Load(std::move(address), TypeFor<A>()); }
    template <class A> static Ref<A> LoadNow(std::string_view address)
    {
        return dynamic_cast<A*>(LoadNow(address, TypeFor<A>()).Get());
    }

    static bool Has(std::string_view address, AssetType type);
    /// The addresses of this type that carry any of the labels; no labels: all.
    static std::vector<std::string> List(AssetType type, const std::vector<std::string>& labels = {});
    /// Loads all that `List` names.
    static AssetGroup LoadAll(AssetType type, const std::vector<std::string>& labels);
    template <class A> static AssetGroup LoadAll(const std::vector<std::string>& labels)
    {
        return LoadAll(TypeFor<A>(), labels);
    }
    /// Packaged data by plain name ("build_info"), or none.
    static std::optional<std::string> PackagedText(std::string_view name);

    /// Frees every asset that no reference, load or bundle holds.
    static void ReleaseUnused();

    static void RunLoads(); ///< step 2 of a frame

    template <class A> static AssetType TypeFor();

private:
    friend class Bundle;
    static AssetLoad Start(std::string address, AssetType type, const Ref<Bundle>& bundle, bool isFromBundle);
};

} // namespace engine

#include "engine/assets/AssetTypes.inl"
