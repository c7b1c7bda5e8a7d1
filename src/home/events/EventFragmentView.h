#pragma once

#include "core/ViewFragment.h"

namespace engine {
class Button;
class Label;
} // namespace engine

namespace vistoro {

class EventsItem;
class WhereIsItemView;

/// The home screen's page of what changes from day to day.
class EventFragmentView : public ViewFragment {
public:
    static void Describe(engine::Type<EventFragmentView>& type);

    std::string ClassName() const override { return "EventsView"; }
    std::string ScreenName() const override { return "events"; }
    void OnInitView(const engine::Ref<ViewBase>& parent) override;
    void OnShow() override;
    void RefreshView() override;
    void OnClose() override;

private:
    static void UnlockCheck();
    void PlayNextMap(); ///< the way to what unlocks the events
    static std::string WhatUnlocks();

    engine::Ref<engine::Object> notUnlockedObj, unlockedObj;
    engine::Ref<engine::Label> notUnlockCopywriting;
    engine::Ref<engine::Button> playButton; // while nothing is unlocked
    engine::Ref<EventsItem> eventsItem;
    engine::Ref<WhereIsItemView> whereIsItemView;
};

} // namespace vistoro
