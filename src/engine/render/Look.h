#pragma once

#include "engine/assets/DataAsset.h"
#include "engine/types/Vector.h"

#include <map>
#include <string>
#include <string_view>

namespace engine {

/// A way of drawing a graphic other than the plain one (what other engines call a
/// material). A look may be shared; copy it to change one graphic alone. Its
/// values can be tweened.
///
/// | kind | values |
/// |---|---|
/// | "Custom/UIGray" | none: grey tones |
/// | "GrayPicture" | "_Gray": 1 = full colour, 0 = grey |
/// | "Spotlight" | "_Slider": radius; "_Center": x, y; outside the circle the image's colour |
/// | "FadingParticles" | "_A": 1 = visible, 0 = gone |
///
/// As data: { "type": "Look", "kind": "Spotlight", "values": { "_Slider": [5] } }
class Look : public DataAsset {
public:
    static void Describe(Type<Look>& type);

    Look() = default;
    explicit Look(std::string kind); ///< with the values that change nothing
    static Ref<Look> Create(std::string kind);
    Ref<Look> Copy() const;

    const std::string& Kind() const { return kind; }
    float GetFloat(std::string_view name, float missing = 0) const { return GetVector(name, { missing, 0, 0, 0 }).x; }
    void SetFloat(std::string_view name, float value) { SetVector(name, { value, 0, 0, 0 }); }
    Vector4 GetVector(std::string_view name, Vector4 missing = {}) const;
    void SetVector(std::string_view name, Vector4 value);
    /// Grows with every change.
    int Version() const { return version; }

    void AfterRead() override { AddNeutralValues(); }

    /// Whether a spotlight counts in world units of the interface or in the
    /// graphic's own canvas units.
    bool countsInWorldUnits = true;

private:
    void AddNeutralValues(); ///< those that change nothing, where none were given

    std::string kind;
    std::map<std::string, Vector4> values;
    int version = 0;
};

} // namespace engine
