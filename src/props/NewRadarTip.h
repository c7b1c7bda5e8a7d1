#pragma once

#include "core/ViewBase.h"

namespace engine {
class Button;
class Image;
class Label;
class Look;
class Slider;
class Template;
} // namespace engine

namespace vistoro {

/// The radar's page: its levels with the time that a scan takes on each, the scan that runs,
/// and the battery that starts the radar or lifts it by a level.
class NewRadarTip : public ViewBase {
public:
    static void Describe(engine::Type<NewRadarTip>& type);

    /// Shown with one of these; without, it is `Normal`.
    enum class Mode {
        Normal,
        Guide, ///< the first time: the start and one level are free, and there is no way around
        LevelUp, ///< it opened by itself, after a level-up from finds
    };

    std::string ClassName() const override { return "RadarScanView"; }
    std::string ViewName() const override { return "radar_scan"; }
    EViewLayer ViewLayer() const override { return EViewLayer::PopLayer; }
    EViewShow ViewShow() const override { return EViewShow::Fade; }
    EViewClose ViewClose() const override { return EViewClose::Fade; }

    void OnInitView() override;
    void OnShow(const ViewDatas& datas) override;
    void OnClose() override;
    void OnUpdate() override;
    void Back() override;

    static std::string TimeText(float seconds); ///< minutes and seconds
    /// The text of this key with the finds that the next level needs.
    static std::string FindsText(const std::string& key);

private:
    void OnUseButtonClick();
    void OnHelpButtonClick();
    void MakeLevels();
    void RefreshView();
    void ShowDescription();
    engine::Task<> ShowLift(bool wasActive);
    engine::Task<> Unlock();
    engine::Task<> RaiseLevel(int from);
    engine::Vector3 PlaceOfLevel(int level) const; ///< on this page

    engine::Ref<engine::Label> desText, timeText, useText, batteryCountText;
    engine::Ref<engine::Object> timeBar, pointer, battery, closeButton, helpButton, hand;
    engine::Ref<engine::Slider> timeSlider;
    engine::Ref<engine::Button> useButton;
    engine::Ref<engine::Image> radarImage; // grey until the radar is started
    engine::Ref<engine::Object> sakEffect; // the burst when it is
    engine::Ref<engine::Object> levels, levelMark;
    engine::Ref<engine::Template> levelItem;

    Mode mode = Mode::Normal;
    bool isLifted = false; // the radar has been started or has reached another level here
    engine::Ref<engine::Look> look; // of the radar's picture
    std::vector<engine::Ref<engine::Object>> levelItems;
};

} // namespace vistoro
