#pragma once

#include "core/ViewFragment.h"

#include <map>
#include <string>

namespace vistoro {

class MapListView;
struct AdvancedJumpToMapIDEvent;
struct EventRestoreProgress;

/// The premium maps: those of the player first, then those at a discount.
class AdvancedFragmentView : public ViewFragment {
public:
    static void Describe(engine::Type<AdvancedFragmentView>& type);

    std::string ClassName() const override { return "PremiumListView"; }
    std::string ScreenName() const override { return "premium_list"; }

    void OnInitView(const engine::Ref<ViewBase>& parent) override;
    void OnShow() override;
    void OnClose() override;
    void RefreshView() override;

private:
    void OnJumpToMap(const AdvancedJumpToMapIDEvent& event);
    void OnRestoreProgress(const EventRestoreProgress&) { RefreshView(); }

    void EverySecond();

    engine::Ref<MapListView> _levelsScroller;
    std::map<std::string, int> offered; // what the maps cost that are at a discount for now
};

} // namespace vistoro
