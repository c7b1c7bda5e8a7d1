#pragma once

#include "engine/scene/Component.h"
#include "engine/types/Callback.h"

namespace engine {
class Image;
}

namespace vistoro {

/// The button at the level's edge that offers the classic radar for a film. It goes by itself.
class RadarBoxTimeButtonWidget : public engine::Component {
public:
    static void Describe(engine::Type<RadarBoxTimeButtonWidget>& type);

    /// `closed` learns whether the player has seen the film.
    void Open(int seconds, engine::Callback<void(bool watchAD)> closed);
    void Close(bool watchAD);

    void OnUpdate() override;

private:
    void OnClick();
    void OnFilmSeen();

    engine::Ref<engine::Image> image; // a ring: the time left
    engine::Callback<void(bool)> closed;
    float durationTime = 0, cTime = 0; // seconds
    bool isWatching = false; // the film runs; the offer waits for its end
};

} // namespace vistoro
