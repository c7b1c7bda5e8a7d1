#pragma once

#include "engine/types/Callback.h"
#include "widgets/LevelScreen.h"

#include <string>

namespace engine {
class RectTransform;
class Sprite;
} // namespace engine

namespace vistoro {

class LevelAndUIBase;
struct ViewChange;

/// A thing that was just found, as the label over it shows it.
struct FoundThing {
    engine::Ref<engine::Sprite> sprite;
    engine::Vector3 position; ///< of the label, in the interface
    int allcount = 0; ///< things of this kind in the level
    int passcount = 0; ///< of them found
    std::string name;
    bool isKindItemOver = false; ///< it was the last one
};

/// Base of the screens around a picture. The level engine drives them only through the
/// hooks below, so it knows none of them; each mode overrides what it shows.
///
/// While the screen is on top, the level's clocks run; under a dialog they hold.
class LevelViewBase : public LevelScreen {
public:
    static void Describe(engine::Type<LevelViewBase>& type);

    std::string ClassName() const override { return "LevelView"; }
    std::string ViewName() const override { return "level"; }
    EViewLayer ViewLayer() const override { return EViewLayer::LevelLayer; }
    EViewShow ViewShow() const override { return EViewShow::None; }
    EViewClose ViewClose() const override { return EViewClose::None; }

    /// The shell that opened it; bound before the view is initialised.
    const engine::Ref<LevelAndUIBase>& Shell() const { return shell; }
    void Bind(engine::Ref<LevelAndUIBase> levelAndUi) { shell = std::move(levelAndUi); }

    /// The whole screen, in whose plane things fly.
    virtual engine::Ref<engine::RectTransform> rectTransform() const { return rect; }
    /// The banner with the things to find: where rewards and effects fly to.
    virtual engine::Ref<engine::RectTransform> CollectedTransform() const = 0;

    // What the level tells of a find, in this order.

    /// The thing flies to its place in the banner. `success` runs when it has landed, and in
    /// any case exactly once: it may be what passes the level. Of a pair, the first thing comes
    /// with `isShowScaleTipAndPassAction` false.
    virtual void RefreshItems(const std::string& itemName, const engine::Vector2& clickPos, engine::Action success,
        bool isShowScaleTipAndPassAction);
    virtual void ShowLabel(const FoundThing&) { }
    virtual void SetCompletemapText() { } ///< the progress has changed

    virtual void DownBanner() { }
    virtual void UpBanner() { }
    virtual void RefreshDataAtNext() { } ///< another level begins on the same screen
    /// While a magnifier searches, its button rests.
    virtual void SetDisableADButton(bool /*isInteractable*/) { }
    /// Panels that only tell the progress let taps through to the things below them. But such a tap is no miss.
    virtual bool ShowsProgressAt(const engine::Vector2& /*pixel*/) const { return false; }
    virtual bool IsOver() const { return false; } ///< all is found or time is up; the next screen is on its way

    void OnShow(const ViewDatas& datas) override;
    void OnClose() override;

private:
    void OnViewChange(const ViewChange& event);

    engine::Ref<LevelAndUIBase> shell;
};

} // namespace vistoro
