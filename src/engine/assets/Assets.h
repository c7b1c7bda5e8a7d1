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

enum class AssetType { Sprite, Texture, Text, Font, Sound, Data, Template, Scene, Atlas, Look };

/// A plain text, JSON files among them.
class TextAsset : public Asset {
public:
    explicit TextAsset(std::string text) : text(std::move(text)) { }
    const std::string& Text() const { return text; }

private:
    std::string text;
};

struct AssetLoadState;

/// One request for an asset. It holds the asset until it is released or dropped.
/// Awaiting it ends when the load has ended, with or without success.
class AssetLoad : public Wait {
public:
    bool IsDone() const;
    bool Succeeded() const;
    Ref<Asset> Result() const; ///< empty before the end and after a failure
    template <class A> Ref<A> Get() const { return dynamic_cast<A*>(Result().Get()); }
    /// Called once on the main thread when the load ends, also with a failure;
    /// in a later frame, even when the asset is there already.
    void OnEnd(Callback<void(const AssetLoad&)> notice) const;
    void Release();

    bool IsOver() const { return IsDone(); }
    std::shared_ptr<AssetLoadState> state;
};

void WaitFor(Run& run, std::coroutine_handle<> task, const AssetLoad& wait);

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
    /// Packaged data by plain name ("build_info"), or none.
    static std::optional<std::string> PackagedText(std::string_view name);

    /// Frees every asset that no reference, load or bundle holds.
    static void ReleaseUnused();

    template <class A> static AssetType TypeFor();
};

} // namespace engine

#include "engine/assets/AssetTypes.inl"
