#pragma once

#include "engine/anim/Tween.h"
#include "engine/scene/Component.h"

#include <string_view>
#include <vector>

namespace Talvo::VFX {

/// One of many things that fly from one place to another; see `FlyingItemController`.
class FlyingItemBase : public engine::Component {
public:
    static void Describe(engine::Type<FlyingItemBase>& type);

    /// Follows the points, first this much beside them and at the end right on them. The
    /// callback runs on arrival.
    void FlyTo(std::vector<engine::Vector3> path, engine::Vector3 offset, engine::Ease ease, float flyingTime,
        engine::Action callback);
    float AliveTime() const { return aliveTime; } ///< seconds that it is still needed after landing

protected:
    virtual void OnMoveStart() { }
    virtual void OnMoveEnd() { }

    /// What coins and stars do first: the picture shows in this state of its animator, and
    /// the trail shrinks after the landing.
    void ShowItem(std::string_view state, float from);
    void HideItem() { _itemObj->SetActive(false); }

    engine::Ref<engine::Object> _itemObj;
    engine::Ref<engine::Object> _fxTrial; ///< its trail
    float _flyingTime = 0;

private:
    float aliveTime = 0;
};

/// It rolls, and gets smaller just before it lands.
class FlyingCoin : public FlyingItemBase {
public:
    static void Describe(engine::Type<FlyingCoin>& type);

protected:
    void OnMoveStart() override;
    void OnMoveEnd() override { HideItem(); }
};

class FlyingStar : public FlyingItemBase {
public:
    static void Describe(engine::Type<FlyingStar>& type);

protected:
    void OnMoveStart() override { ShowItem("Appear", 0); }
    void OnMoveEnd() override { HideItem(); }
};

} // namespace Talvo::VFX
