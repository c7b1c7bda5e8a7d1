#pragma once

#include "engine/anim/Tween.h"
#include "engine/scene/Component.h"
#include "engine/types/Callback.h"

#include <string>

namespace engine {
class Button;
class Image;
class Label;
class RectTransform;
class Sprite;
} // namespace engine

namespace vistoro {

/// One kind of thing in the bar of a Find-it level: its picture, and how many are missing.
/// The object itself is the slot in the bar; what is seen lies on `root`, which can travel.
class TreasureItemsUI : public engine::Component {
public:
    static void Describe(engine::Type<TreasureItemsUI>& type);

    using ClickAction = engine::Callback<void(const engine::Ref<TreasureItemsUI>&)>;
    void Init(std::string name, ClickAction onButtonClick);
    const std::string& ItemId() const { return itemId; }

    struct Look {
        int missing = 0; ///< 0: complete
        bool isReachable = true; ///< false: the missing ones lie in closed quarters
    };
    void SetLook(const Look& look);
    void SetSprite(const engine::Ref<engine::Sprite>& sprite);
    void SetName(const std::string& name); ///< where the bar has room for it

    float DoScaleAnimation(); ///< a bounce; returns its seconds
    /// The picture flies in from there to its place.
    void ShowApproachBezierAnimation(const engine::Vector3& from);
    void SetGraphicShown(bool isShown);

    engine::Ref<engine::RectTransform> Slot() const;
    const engine::Ref<engine::RectTransform>& Root() const { return root; }
    bool IsMoveAnimation = false; ///< it travels along the bar

    void ShowTips() { onButtonClick(this); } ///< it was tapped

private:
    engine::Task<> Approach(engine::Vector3 from);

    engine::Ref<engine::RectTransform> root;
    engine::Ref<engine::Image> mainImage, countBg;
    engine::Ref<engine::Label> countText, nameText;
    engine::Ref<engine::Sprite> succeedSprite, notSucceedSprite;
    engine::Vector2 approachAnimationCenterOffset { 0.6f, 1.2f }; // bends the flight, interface units
    float pictureSize = 150; // canvas units
    std::string itemId;
    ClickAction onButtonClick;
    engine::Tween bounce;
};

} // namespace vistoro
