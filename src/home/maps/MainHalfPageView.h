#pragma once

#include "core/ViewBase.h"

#include <memory>

namespace engine {
class Button;
class Image;
class Label;
class RawImage;
class Slider;
class Texture;
} // namespace engine

namespace vistoro {

class DiffusionEffect;
class HalfPageAnimation;
class LevelEntrance;
class MainLevel;

/// The modes in which a map can be played, how far the player is with each, and the way in.
/// Match opens with the first pass of the Find-it level. Each visit to the Coin level costs
/// passes of both; until there are enough, its button tells how to earn them. A mode that a map doesn't have takes no
/// room.
class MainHalfPageView : public ViewBase {
public:
    static void Describe(engine::Type<MainHalfPageView>& type);

    std::string ClassName() const override { return "ModeSelectView"; }
    std::string ViewName() const override { return "mode_select"; }
    EViewLayer ViewLayer() const override { return EViewLayer::PopLayer; }
    EViewShow ViewShow() const override { return EViewShow::None; }
    EViewClose ViewClose() const override { return EViewClose::None; }
    bool DontDestroy() const override { return true; }

    /// What the sheet is about. Whoever shows the view calls it once it is open.
    void SetData(const std::shared_ptr<MainLevel>& level);

    void OnInitView() override;
    void OnShow(const ViewDatas& datas) override;
    void OnClose() override;
    void Back() override; ///< the sheet slides out first

private:
    /// The button of a mode, with what it says.
    struct Mode {
        static void Describe(engine::Type<Mode>& type);
        /// `neededMode`: the text of the mode to pass, again after `passes`; null: open.
        void Lock(const char* neededMode, int passes = 0) const;

        engine::Ref<engine::Button> button;
        engine::Ref<engine::Slider> slider; // none: the mode has no progress
        engine::Ref<engine::Label> count; // times passed
        engine::Ref<engine::Object> lock; // covers the button; none: always open
        engine::Ref<engine::Label> whatOpens;
    };
    /// The passes of a mode that are left for the Coin level.
    struct Credit {
        static void Describe(engine::Type<Credit>& type);
        bool Show(int left, int needed) const; ///< whether there are enough

        engine::Ref<engine::Image> image;
        engine::Ref<engine::Label> passCount;
    };

    void RefreshUi();
    void ShowPicture(const engine::Ref<engine::Texture>& texture, const std::string& assetID);
    void OnClickFindit();
    void OnClickMatch();
    void OnClickCoin();
    void Open(const std::shared_ptr<LevelEntrance>& level);

    engine::Ref<HalfPageAnimation> halfPageAnimation;
    engine::Ref<engine::Button> closeButton, bgCloseButton;
    engine::Ref<engine::RawImage> bgImage;
    engine::Ref<engine::Label> title;
    Mode findit, match, coin;
    Credit classicCredit, matchCredit;
    engine::Ref<DiffusionEffect> coinButtonOrigin;

    std::shared_ptr<MainLevel> mainLevel;
};

} // namespace vistoro
