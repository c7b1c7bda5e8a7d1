#pragma once

#include "core/ViewBase.h"
#include "home/choose/ChooseLevelGuide.h"

#include <memory>

namespace engine {
class Button;
class Image;
class Label;
class RawImage;
class Texture;
} // namespace engine

namespace vistoro {

class HalfPageAnimation;
struct ChooseLevelViewModel;

/// Offers another map in place of the next one: the player sees a mystery, pays to look at
/// it, may draw again, and plays one of the two. The map that is left waits in the list.
class ChooseLevelView : public ViewBase {
public:
    static void Describe(engine::Type<ChooseLevelView>& type);

    std::string ClassName() const override { return "ChooseLevelView"; }
    std::string ViewName() const override { return "choose_level_view"; }
    EViewLayer ViewLayer() const override { return EViewLayer::PopLayer; }
    EViewShow ViewShow() const override { return EViewShow::None; }
    EViewClose ViewClose() const override { return EViewClose::None; }

    void OnInitView() override;
    void OnShow(const ViewDatas& datas) override; ///< the id of the map whose card was tapped
    void OnClose() override;
    void Back() override; ///< not during the lesson

private:
    /// One of the two pictures.
    struct Side {
        static void Describe(engine::Type<Side>& type);

        engine::Ref<engine::Button> button;
        engine::Ref<engine::Image> outBox; // around the chosen one
        engine::Ref<engine::RawImage> mapImage;
        engine::Ref<engine::Label> mapNameText;
        engine::Ref<engine::Object> loading;
        std::string mapId; ///< whose picture it shows, or waits for
    };

    void SetPicture(Side& side, const std::string& map);
    void Select(bool isRight);
    void RefreshView();
    void RefreshNextMapButton();
    int RemainLevelCount() const;
    void ShowRevealed();
    void OnLeft() { Select(false); }
    void OnRight() { Select(true); }
    void OnPlay();
    void OnRandomNext();
    void SelectMap(const std::string& selected, const std::string& other);
    void OnGuideStep(int step);

    engine::Ref<HalfPageAnimation> halfPageAnimation;
    engine::Ref<engine::Button> closeButton, bgCloseButton, playButton, randomNextButton;
    Side left, right;
    engine::Ref<engine::Object> choosePicMystery, notCoinText, coinText;
    engine::Ref<engine::Object> rightEffect, playButtonEffect; // sparks around what is new
    engine::Ref<engine::Label> coinNumText, refreshNextMapNeedCoinText;
    engine::Ref<ChooseLevelGuide> guide;

    std::shared_ptr<ChooseLevelViewModel> chooseLevelViewModel;
    std::string leftMapId;
    int thisLevelNum = 0; // the map's place in the list, from 1
    int revealPrice = 0, redrawPrice = 0; // as shown: newer ones may come meanwhile
    bool isRightSelected = false;
};

/// Asks once more before the two maps change places.
class ChooseTheMapView : public ViewBase {
public:
    static void Describe(engine::Type<ChooseTheMapView>& type);

    std::string ClassName() const override { return "ChooseTheMapView"; }
    std::string ViewName() const override { return "choose_the_map_view"; }
    EViewLayer ViewLayer() const override { return EViewLayer::PopLayer; }
    EViewShow ViewShow() const override { return EViewShow::Fade; }
    EViewClose ViewClose() const override { return EViewClose::Fade; }

    struct Choice {
        int thisLevelNum = 0;
        std::string orMapId, selectMapId, notSelectMapId;
        bool IsSelectLeft() const { return selectMapId == orMapId; }
    };

    void OnInitView() override;
    void OnShow(const ViewDatas& datas) override; ///< a `Choice`

private:
    void OnClickYesButton();

    engine::Ref<engine::Button> noButton, yesButton;
    engine::Ref<engine::RawImage> mainImage;
    engine::Ref<engine::Label> dowText;
    Choice choice;
};

} // namespace vistoro
