#pragma once

#include "core/ViewBase.h"

namespace engine {
class Label;
}

namespace vistoro {

struct EventChangeLanguage;

/// Explains a day of events: how many pictures it has, and how fast one must be for each chest.
class EventsTipView : public ViewBase {
public:
    static void Describe(engine::Type<EventsTipView>& type);

    std::string ClassName() const override { return "DailyEventsTutorialView"; }
    std::string ViewName() const override { return "daily_events_tutorial"; }
    EViewLayer ViewLayer() const override { return EViewLayer::TipLayer; }
    EViewShow ViewShow() const override { return EViewShow::None; }
    EViewClose ViewClose() const override { return EViewClose::None; }

    void OnShow(const ViewDatas& datas) override;

private:
    void WriteTexts();
    void OnChangeLanguage(const EventChangeLanguage&) { WriteTexts(); }

    engine::Ref<engine::Label> text1, text2;
};

} // namespace vistoro
