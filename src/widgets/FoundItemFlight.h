#pragma once

#include "engine/anim/Tween.h"
#include "engine/scene/Component.h"
#include "engine/types/Callback.h"

namespace engine {
class AspectFitter;
class Image;
class Sprite;
} // namespace engine

namespace vistoro {

/// The picture of a thing that was just found, on its way into the level's screen: it pops
/// up where it was tapped and flies along a curve to where finds are counted. Subclasses
/// say what happens on arrival and what becomes of the object then.
class FoundItemFlight : public engine::Component {
public:
    static void Describe(engine::Type<FoundItemFlight>& type);

protected:
    /// Shows the picture at this point of the interface, growing from one size to the other.
    void PopUp(const engine::Ref<engine::Sprite>& sprite, engine::Vector2 startPos, const engine::Vector3& fromScale,
        const engine::Vector3& toScale, engine::Action onEnd = {});
    engine::Tween Fly(engine::Vector2 endPos, engine::Action onEnd);
    /// What bends the flight: a mark on the template, on the side that the flight goes to.
    engine::Vector2 GetCenterPoint(engine::Vector2 startPos, engine::Vector2 endPos) const;

    engine::Ref<engine::Image> _image;
    engine::Ref<engine::Object> _tailing; ///< the trail
    engine::Ref<engine::Object> effect; ///< the burst on arrival
    engine::Vector3 startScale { 0.618f, 0.618f, 1 };

private:
    engine::Ref<engine::AspectFitter> _aspectRatioFitter;
    engine::Ref<engine::Object> _left, _right;
};

} // namespace vistoro
