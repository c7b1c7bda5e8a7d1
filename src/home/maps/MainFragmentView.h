#pragma once

#include "core/ViewFragment.h"

namespace vistoro {

class LevelGalleryViewFragmentChild;

/// The home screen's first page. It has a part for each mode that lists maps.
class MainFragmentView : public ViewFragment {
public:
    static void Describe(engine::Type<MainFragmentView>& type);

    std::string ClassName() const override { return "MainListView"; }
    std::string ScreenName() const override { return "main_list"; }

    void OnInitView(const engine::Ref<ViewBase>& parent) override;
    void OnShow() override;
    void RefreshView() override;
    void OnClose() override;

private:
    engine::Ref<LevelGalleryViewFragmentChild> _firstView_FindIt;
};

} // namespace vistoro
