#pragma once

#include "core/PopupWindowsBaseView.h"
#include "data/NativeDataBase.h"
#include "engine/types/DateTime.h"

namespace engine {
class Label;
}

namespace vistoro {

/// Whether the player has opened the events of the day. Then nobody needs to invite them.
struct NewEventsPopupWindowsData : NativeDataBase<NewEventsPopupWindowsData> {
    static void Describe(engine::Type<NewEventsPopupWindowsData>& type);

    bool isOpenEvent = false;
    engine::DateTime SaveData; ///< the day that this is about

    static bool IsOpenedToday();
    static void SetOpened();
};

/// Invites the player to today's events, as soon as all of them are here.
class NewEventsPopupWindows : public PopupWindowsBaseView {
public:
    static void Describe(engine::Type<NewEventsPopupWindows>& type);
    static bool IsReady();

    std::string ClassName() const override { return "DailyEventsPopupView"; }
    std::string ViewName() const override { return "daily_events_popup"; }
    EViewLayer ViewLayer() const override { return EViewLayer::PopLayer; }
    EViewShow ViewShow() const override { return EViewShow::Scale; }
    EViewClose ViewClose() const override { return EViewClose::None; }

    void OnPlay();
    void OnCloseButton();
    void Back() override { OnCloseButton(); }

    void OnShow(const ViewDatas& datas) override;

private:
    engine::Ref<engine::Label> descriptionText;
};

} // namespace vistoro
