#pragma once

#include "core/ViewBase.h"

namespace engine {
class Button;
class Image;
class Label;
class ScrollView;
class Toggle;
struct PointerEvent;
} // namespace engine

namespace vistoro {

class ScrollRectEvent;
class SoundSwitches;

/// The settings: switches, ways to reach the makers of the game, and the progress that the
/// cloud still has. A quick pull downwards closes the sheet.
class SettingView : public ViewBase {
public:
    static void Describe(engine::Type<SettingView>& type);

    std::string ClassName() const override { return {}; } // it reports itself, by where it was opened
    std::string ViewName() const override { return {}; }
    EViewLayer ViewLayer() const override { return EViewLayer::TipLayer; }
    EViewShow ViewShow() const override { return EViewShow::DownMove; }
    EViewClose ViewClose() const override { return EViewClose::DownMove; }

    void RefreshButton(); ///< whether a visit to the social page still brings coins

    void OnInitView() override;
    void OnShow(const ViewDatas& datas) override; ///< an `EventKinds::ESettingSource`

private:
    void SRDebugInit();
    void OnFacebook();
    static void OnAreaTips(bool isOn);
    void OnBeginDrag(const engine::PointerEvent&);
    void OnEndDrag(const engine::PointerEvent& event);

    engine::Ref<engine::ScrollView> _scroll;
    engine::Ref<ScrollRectEvent> drags; // of the scroll view
    engine::Ref<SoundSwitches> switches;
    engine::Ref<engine::Toggle> areaTips;
    engine::Ref<engine::Button> btnClose, btnContactUs, btnTranslator, btnRestore, btnFacebook, btnSubscriptions,
        btnPrivacy, btnTerms;
    engine::Ref<engine::Button> sRdebugButton; ///< nothing to see: developers know where to tap
    engine::Ref<engine::Object> awardGroup; // the coins of the first visit
    engine::Ref<engine::Object> likedPicture; // in their place afterwards
    engine::Ref<engine::Label> _facebookCommunityAward, _infoText;

    int DebugCount = 0; // taps there since the view was shown
    double swipeStart = 0; // when the finger began to drag
    bool isSwipeFromTop = false; // else it only scrolls back
};

} // namespace vistoro
