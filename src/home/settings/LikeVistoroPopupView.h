#pragma once

#include "core/PopupWindowsBaseView.h"
#include "data/NativeDataBase.h"
#include "engine/types/DateTime.h"

namespace engine {
class Button;
class Label;
} // namespace engine

namespace vistoro {

/// Invites the player to the game's social page. Who stays there for a moment finds coins
/// when they come back; that happens once.
class LikeVistoroPopupView : public PopupWindowsBaseView {
public:
    static void Describe(engine::Type<LikeVistoroPopupView>& type);
    static bool IsReady();

    /// How often the invitation came, and when last.
    struct LikeVistoroViewPopupData : NativeDataBase<LikeVistoroViewPopupData> {
        static void Describe(engine::Type<LikeVistoroViewPopupData>& type);

        bool def = false; ///< kept for older versions, which look for it
        engine::DateTime popupTime;
        int popupCount = 0;

        void Init() override { def = true; }
    };

    std::string ClassName() const override { return "FbLikeView"; }
    std::string ViewName() const override { return "fb_like_guid"; }
    EViewLayer ViewLayer() const override { return EViewLayer::TipLayer; }
    EViewShow ViewShow() const override { return EViewShow::Fade; }
    EViewClose ViewClose() const override { return EViewClose::Fade; }

    void OnApplicationPause(bool isPaused); ///< the player has gone to the page, or comes back

    void OnPopupShow() override;
    void OnInitView() override;
    void OnShow(const ViewDatas& datas) override;

private:
    void OnLike();
    void Grant();

    engine::Ref<engine::Button> likeButton, closeButton;
    engine::Ref<engine::Label> descriptionText, coinText;
    engine::DateTime pauseTime; // when the player left
    bool isOnClickLikeButton = false;
};

/// The coins of that visit.
class LikeVistoroAwardView : public ViewBase {
public:
    static void Describe(engine::Type<LikeVistoroAwardView>& type);

    std::string ClassName() const override { return "FbLikeAwardView"; }
    std::string ViewName() const override { return "fb_like_award"; }
    EViewLayer ViewLayer() const override { return EViewLayer::TipLayer; }
    EViewShow ViewShow() const override { return EViewShow::Fade; }
    EViewClose ViewClose() const override { return EViewClose::Fade; }

    void OnInitView() override;
    void OnShow(const ViewDatas& datas) override;

private:
    engine::Ref<engine::Button> claimButton;
    engine::Ref<engine::Label> coinText;
};

} // namespace vistoro
