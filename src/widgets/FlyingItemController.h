#pragma once

#include "engine/anim/Ease.h"
#include "engine/scene/Component.h"
#include "engine/types/Callback.h"

#include <vector>

namespace engine {
class ObjectPool;
class Template;
} // namespace engine

namespace Talvo::VFX {

class FlyingItemBase;

/// Sends a swarm of coins or stars along a chain of marks. Each takes a slightly different
/// way, and all meet at the end. A scene sets it up, and may let it start by itself.
class FlyingItemController : public engine::Component {
public:
    static void Describe(engine::Type<FlyingItemController>& type);

    /// `onEachFinished` runs as each one lands, `onComplete` when the last one has left.
    void StartFlying(int itemNum, const engine::Vector3& endPoint, engine::Ease ease,
        engine::Action onEachFinished = {}, engine::Action onComplete = {});

    void OnCreate() override;
    void OnStart() override;

private:
    engine::Task<> SendItems(int count, engine::Vector3 endPoint, engine::Ease ease, engine::Action onEachFinished,
        engine::Action onComplete);
    void SendItem(const engine::Vector3& endPoint, engine::Ease ease, const engine::Action& onEachFinished);
    std::vector<engine::Vector3> MakeRoute(const engine::Vector3& endPoint) const;

    engine::Ref<engine::Object> _startObject; ///< none: this object
    engine::Ref<engine::Object> _endObject; ///< for the start by itself
    bool _autoStart = false;
    engine::Ref<engine::Object> _pathNode; ///< its children are the marks
    engine::Ref<engine::Template> _itemTemplate; ///< a `FlyingItemBase`
    int _itemNum = 5;
    int _maxItemNum = 20; ///< of one run
    float flyingTime = 1.4f; ///< seconds
    float separateRange = 0.4f; ///< how far an item may be beside the route, on each axis
    engine::Ease _itemEase = engine::DefaultEase;
    engine::Ref<engine::Object> _pathPoint; ///< a mark that lies elsewhere for each item
    float _pathPointRandomRange = 0;
    engine::Ref<engine::ObjectPool> _itemPool;
};

/// Where the effects of a screen hang.
class TalvoVFXRoot : public engine::Component {
public:
    static void Describe(engine::Type<TalvoVFXRoot>& type);

    const engine::Ref<engine::Object>& Root() const { return _root; }
    const engine::Ref<engine::Object>& ContentNode() const { return _content; }
    const engine::Ref<engine::Object>& FxNode() const { return _fx; }
    const engine::Ref<engine::Object>& TopNode() const { return _top; }
    void Dispose() { engine::Destroy(engine::Ref<engine::Object>(&GetObject())); }

private:
    engine::Ref<engine::Object> _root, _content, _fx, _top;
};

} // namespace Talvo::VFX
