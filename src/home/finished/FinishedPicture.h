#pragma once

#include "engine/scene/Component.h"
#include "engine/types/Callback.h"
#include "engine/types/Curve.h"
#include "engine/types/Vector.h"

#include <string>

namespace engine {
class RawImage;
class RectTransform;
class Texture;
} // namespace engine

namespace vistoro {

/// A finished map's picture in its frame, as large as this object's rectangle allows. While
/// the large picture has not come over the network, the map's thumbnail takes its place.
///
/// The large picture takes long to load and much memory, and the screens at the end of a level
/// show it one after the other: the first one calls `Prepare`, and whoever leads home `Release`.
class FinishedPicture : public engine::Component {
public:
    static void Describe(engine::Type<FinishedPicture>& type);

    static bool IsThere(const std::string& mapId); ///< the large picture, on this device
    static void Prepare(const std::string& mapId);
    static void Release(const std::string& mapId);

    void Show(const std::string& mapId);
    /// What is shown; none until it has loaded.
    engine::Ref<engine::Texture> Picture() const;
    const engine::Ref<engine::RectTransform>& Frame() const { return frame; } ///< what moves

    /// Where the frame is seen. The next screen takes it over there.
    struct Place {
        engine::Vector3 position; ///< in the world
        float width = 0; ///< 0: nowhere yet
    };
    Place FramePlace() const;
    void TakeOver(const Place& place, float seconds, const engine::Curve& pace, engine::Action arrived) const;
    /// The frame's scale at which the picture fills the screen, as it does in the level.
    float ScaleToFillScreen() const;

    void OnLateUpdate() override { Fit(); } ///< its room changes with the window and the notches

private:
    void OnLoaded(const engine::Ref<engine::Texture>& texture);
    void Fit();
    engine::Vector2 PictureSize() const;

    engine::Ref<engine::RectTransform> frame;
    engine::Ref<engine::RawImage> picture; ///< inside the frame
    float border = 30; ///< of the frame, canvas units
};

} // namespace vistoro
