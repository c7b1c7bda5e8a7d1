#pragma once

#include "core/ViewFragment.h"

namespace vistoro {

/// The store's tab of the home screen. Nothing is sold yet: its template says so.
class StoreFragmentView : public ViewFragment {
public:
    static void Describe(engine::Type<StoreFragmentView>& type);

    std::string ClassName() const override { return "StoreView"; }
    std::string ScreenName() const override { return "store"; }
    void RefreshView() override { }
};

} // namespace vistoro
