#pragma once

#include "core/ViewBase.h"

namespace vistoro {

enum class EViewShowOrder { First = 0, Second = 1, Third = 2 };

/// How often a home popup may offer itself.
enum class ShowTypePopup {
    None = 0, ///< whenever it is ready
    EveryTime = 1, ///< once a run
    EveryDay = 2, ///< once a day
};

/// Every home popup carries it: its limit, and how to ask whether it has something to say.
class PopupWindowsAttribute : public engine::Attribute {
public:
    PopupWindowsAttribute(EViewShowOrder showOrder, ShowTypePopup typePopup, bool (*isReady)())
        : ShowOrder(showOrder),
          TypePopup(typePopup),
          IsReady(isReady)
    {
    }

    EViewShowOrder ShowOrder;
    ShowTypePopup TypePopup;
    bool (*IsReady)();
};

/// Base of the popups that offer themselves on the home screen. `PopupWindowsMgr`
/// knows those that derive directly from it:
///
///     type.Base<PopupWindowsBaseView>();
///     type.Attribute(PopupWindowsAttribute(EViewShowOrder::Third, ShowTypePopup::EveryDay, &IsReady));
class PopupWindowsBaseView : public ViewBase {
public:
    static void Describe(engine::Type<PopupWindowsBaseView>& type);

    /// From the moment the scheduler has opened it until it closes.
    bool IsPopupShow() const { return isPopupShow; }
    virtual void OnPopupShow() { isPopupShow = true; }

    void OnClose() override
    {
        ViewBase::OnClose();
        isPopupShow = false;
    }

private:
    bool isPopupShow = false;
};

} // namespace vistoro
