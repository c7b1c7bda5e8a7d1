#pragma once

#include "core/ViewFragment.h"

namespace vistoro {

/// A tab of the home screen that has nothing of its own to do: its template is all there is.
class HomePage : public ViewFragment {
public:
    static void Describe(engine::Type<HomePage>& type);

    std::string ClassName() const override { return className; }
    std::string ScreenName() const override { return screenName; }
    void RefreshView() override { }

private:
    std::string className, screenName;
};

} // namespace vistoro
