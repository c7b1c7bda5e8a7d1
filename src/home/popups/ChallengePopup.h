#pragma once

#include "core/GameTypes.h"
#include "core/PopupWindowsBaseView.h"
#include "data/NativeDataBase.h"
#include "engine/types/DateTime.h"

namespace engine {
class Button;
class Image;
class Label;
} // namespace engine

namespace vistoro {

/// Invites who has just left a level to the challenges, while there is energy for one.
class ChallengePopup : public PopupWindowsBaseView {
public:
    static void Describe(engine::Type<ChallengePopup>& type);
    static bool IsReady();

    /// How often the invitation came today.
    struct ChallengePopupData : NativeDataBase<ChallengePopupData> {
        static void Describe(engine::Type<ChallengePopupData>& type);

        int showCount = 0;
        engine::DateTime showTime;
        bool isInit = false; ///< kept for older versions, which look for it

        void Init() override { isInit = true; }
    };

    std::string ClassName() const override { return "ChallengePopupView"; }
    std::string ViewName() const override { return "challenge_popup"; }
    EViewLayer ViewLayer() const override { return EViewLayer::TipLayer; }
    EViewShow ViewShow() const override { return EViewShow::Fade; }
    EViewClose ViewClose() const override { return EViewClose::Fade; }

    void OnPopupShow() override;
    void OnCloseButton();
    void Back() override { OnCloseButton(); }
};

/// One kind of challenge in that invitation: a tap plays its next level.
class ChallengeTypePopItem : public engine::Component {
public:
    static void Describe(engine::Type<ChallengeTypePopItem>& type);

    void OnButtonClick();
    void OnCreate() override;

private:
    ChallengeType challengeType = ChallengeType::None;
    engine::Ref<engine::Image> image;
    engine::Ref<engine::Button> button;
    engine::Ref<engine::Label> useEnergyText, mainText;
};

} // namespace vistoro
