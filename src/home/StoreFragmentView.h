#pragma once

#include "core/ViewFragment.h"

namespace vistoro {

class StoreShelves;

/// The store's tab of the home screen.
class StoreFragmentView : public ViewFragment {
public:
    static void Describe(engine::Type<StoreFragmentView>& type);

    std::string ClassName() const override { return "HomeStoreView"; }
    std::string ScreenName() const override { return "home_store"; }
    void OnInitView(const engine::Ref<ViewBase>& parent) override;
    void OnShow() override;
    void OnClose() override;
    void RefreshView() override;

private:
    engine::Ref<StoreShelves> shelves;
};

} // namespace vistoro
