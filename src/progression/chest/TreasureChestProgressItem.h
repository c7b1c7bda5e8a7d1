#pragma once

#include "engine/anim/Tween.h"
#include "engine/ui/RecyclingList.h"

namespace engine {
class CanvasGroup;
class Image;
class Label;
class LocalizedLabel;
class RectTransform;
class Slider;
class Sprite;
} // namespace engine

namespace vistoro {

class TreasureChestProgressView;

/// How far the ladder of chests is climbed, as the list shows it.
struct ChestLadderState {
    int grade = 1; ///< being filled
    int finds = 0; ///< in it
    bool isFinish = false; ///< all are filled
    bool isClimbing = false; ///< the player's mark is on its way
    bool isLocked = false; ///< the one to be filled opens in a moment
    int LastFilled() const { return isFinish ? grade : grade - 1; } ///< 0: none yet
    bool HasHead(int row) const { return !isClimbing && row == LastFilled(); }
    bool operator==(const ChestLadderState&) const = default;
};

/// One grade on the ladder of chests.
class TreasureChestProgressItem : public engine::ListCell {
public:
    static void Describe(engine::Type<TreasureChestProgressItem>& type);

    enum class ChestProgressItemState { Lock = 0, Running = 1, Finish = 2 };

    void SetData(const engine::Ref<TreasureChestProgressView>& view, int grade);
    void OnRefresh() override;

    // A chest was filled, in this order.
    void HeadMoveAnimation(); ///< the player's mark comes up to it
    engine::Tween FillNode();
    engine::Tween UnLockAnimation(); ///< the next one opens

    void ShowBubbleWindow(); ///< what is in it
    void CloseBubbleWindow();

    int ChestGrade() const { return _chestGrade; }
    engine::Ref<engine::RectTransform> ChestPicture() const;

private:
    ChestProgressItemState GetProgressItemState() const;
    void SetSliderFillAmount();
    engine::Tween Hop() const;
    void OnClick();

    engine::Ref<engine::Image> _imgNodeFill; ///< on the rail, green once the chest is filled
    engine::Ref<engine::Label> _txtNodeNum;
    engine::Ref<engine::Object> railBelow, railAbove; ///< green, up to the next nodes
    engine::Ref<engine::Object> railEnd; ///< white, and only where there is a next one
    engine::Ref<engine::Image> _imgChest;
    std::vector<engine::Ref<engine::Sprite>> chestSprites; ///< see `LookOfGrade`
    engine::Ref<engine::Slider> sliderSceneObject;
    engine::Ref<engine::Label> _txtProgress;
    engine::Ref<engine::Object> _objLock, _objFinishMask;
    engine::Ref<engine::Object> _objEffect; ///< the frame of the one that is being filled
    engine::Ref<engine::CanvasGroup> _cgBubble;
    engine::Ref<engine::Label> _txtRewardNum;
    engine::Ref<engine::Object> headPos; ///< the player's mark
    engine::Ref<engine::Object> headStarMovePos; ///< where it comes from

    engine::Ref<TreasureChestProgressView> _parentView;
    int _chestGrade = 0;
};

/// The foot of the ladder: what it is all about, and the player's mark before the first chest.
class ChestProgressStartItem : public engine::ListCell {
public:
    static void Describe(engine::Type<ChestProgressStartItem>& type);
    void SetData(const engine::Ref<TreasureChestProgressView>& view);
    void OnRefresh() override;

private:
    engine::Ref<engine::Object> head;
    engine::Ref<engine::LocalizedLabel> text; ///< how chests are filled, or when there will be new ones
    engine::Ref<TreasureChestProgressView> parentView;
};

} // namespace vistoro
