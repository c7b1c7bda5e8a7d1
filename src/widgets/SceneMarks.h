#pragma once

#include "engine/scene/Component.h"

namespace vistoro {

// Small components that say something about the object they are on.

/// Survives every change of scene.
class DontDestroy : public engine::Component {
public:
    static void Describe(engine::Type<DontDestroy>& type);
    void OnStart() override { GetObject().KeepAlive(); }
};

/// Helps while a screen is laid out, and is not seen in the game.
class SceneUIHelperEditorMarker : public engine::Component {
public:
    static void Describe(engine::Type<SceneUIHelperEditorMarker>& type);
    void OnStart() override { GetObject().SetActive(false); }
};

/// Only marks its object, for whoever edits the screen.
class Help : public engine::Component {
public:
    static void Describe(engine::Type<Help>& type);
};

/// Names another component that this object's data needs.
class ComponentDependency : public engine::Component {
public:
    static void Describe(engine::Type<ComponentDependency>& type);

private:
    engine::Ref<engine::Component> _spriteSkin;
};

/// Takes the notice that a chest's clip gives at its end. Nothing has to happen then, but
/// a notice without a receiver would be an error.
class AnimationSendEvent : public engine::Component {
public:
    static void Describe(engine::Type<AnimationSendEvent>& type);
    void OnChestUnLockAnimationFinish() { }
};

} // namespace vistoro
