#pragma once

#include "core/ViewFragment.h"

#include <vector>

namespace vistoro {

class ChallengeTypeItem;
struct EventConfigUpdate;

/// The home screen's page of challenges.
class ChallengeFragmentView : public ViewFragment {
public:
    static void Describe(engine::Type<ChallengeFragmentView>& type);

    std::string ClassName() const override { return "ChallengeView"; }
    std::string ScreenName() const override { return "challenge"; }
    void OnInitView(const engine::Ref<ViewBase>& parent) override;
    void OnShow() override;
    void RefreshView() override;

private:
    void OnConfigUpdate(const EventConfigUpdate& event);
    void Renew(); ///< there are other levels, or more were passed

    std::vector<engine::Ref<ChallengeTypeItem>> items;
};

} // namespace vistoro
