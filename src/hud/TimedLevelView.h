#pragma once

#include "level/LevelViewBase.h"

namespace engine {
class Image;
class Label;
class Template;
} // namespace engine

namespace vistoro {

class ClickedSuccessLabel;
class LevelBanner;
class LevelClock;
class LevelProgressItem;
class MagnifiersProp;
class MoveEffect;
struct StoreVisitEvent;

/// The screen of a level against the clock: a banner with the count and the time, which
/// folds down to a small badge, and the magnifier. The modes say what ends the level.
class TimedLevelView : public LevelViewBase {
public:
    static void Describe(engine::Type<TimedLevelView>& type);

    engine::Ref<engine::RectTransform> CollectedTransform() const override;
    engine::Ref<engine::Object> MagnifierButton() const override;
    void ShowLabel(const FoundThing& thing) override;
    void SetDisableADButton(bool isInteractable) override;
    bool ShowsProgressAt(const engine::Vector2& pixel) const override;
    bool IsOver() const override;
    void UpBanner() override;
    void DownBanner() override;
    const engine::Ref<LevelClock>& Clock() const { return clock; }

    // Buttons.

    void OnHome(); ///< also the back key: asks before the level is left
    void Back() override { OnHome(); }
    void OnStore();

    void OnInitView() override;
    void OnShow(const ViewDatas& datas) override;

protected:
    virtual const engine::TypeInfo& ExitView() const = 0; ///< the dialog that asks
    virtual void OnTimeOut() = 0;
    virtual void OnComplete() = 0; ///< everything is found, and the count says so

    void BeginClock(float seconds);
    /// Another screen, under which the clock holds. Not once the level is decided: its end is on the way.
    void ShowOver(const engine::TypeInfo& view, ViewDatas datas = {});
    void ShowCount(int found, int all);
    /// The thing flies from its place in the interface to the banner, or to the badge.
    void ShowEffect(const engine::Ref<engine::Sprite>& sprite, engine::Vector2 place);

    engine::Ref<engine::Label> levelNameText;
    engine::Ref<engine::Image> countedImage; // of what is to be found

private:
    void OnStoreVisit(const StoreVisitEvent& event);
    void ContinueTime(); ///< unless everything is found

    bool isComplete = false; // everything is found
    engine::Ref<LevelBanner> collectedTransform;
    engine::Ref<LevelProgressItem> levelProgressItem; // the badge
    engine::Ref<ClickedSuccessLabel> clickedSuccessLabel;
    engine::Ref<MagnifiersProp> magnifiersProp;
    engine::Ref<LevelClock> clock;
    engine::Ref<MoveEffect> moveEffect;
    engine::Ref<engine::Image> roundImage; // fills up as things are found
    engine::Ref<engine::Label> numText;
    engine::Ref<engine::Template> successEffect;
    engine::Ref<engine::Object> effectParent, endPos; // where finds fly to
};

} // namespace vistoro
