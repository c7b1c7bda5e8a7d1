#pragma once

#include "core/ComponentSingleton.h"
#include "core/PopupWindowsBaseView.h"

#include <functional>
#include <map>
#include <memory>
#include <vector>

namespace vistoro {

class PopupWindowData;

/// Decides which popups offer themselves on the home screen, each at most as often as
/// its class says, and hands them to the queue that shows one at a time.
class PopupWindowsMgr : public ComponentSingleton<PopupWindowsMgr> {
public:
    static void Describe(engine::Type<PopupWindowsMgr>& type);

    using PopupTypes = std::vector<const engine::TypeInfo*>;

    /// Offers the first one of these, in their order, that may show.
    void TryShowViews(const PopupTypes& popups);
    /// True when the popup may show and waits for its turn now.
    template <class T> bool TryShowView() { return TryShowView(engine::TypeOf<T>()); }
    bool TryShowView(const engine::TypeInfo& popup);
    /// Whether it would be offered now.
    template <class T> bool IsShowView() { return IsShowView(engine::TypeOf<T>()); }
    bool IsShowView(const engine::TypeInfo& popup);

    void OnStart() override;

private:
    void Register();
    bool IsReady(const engine::TypeInfo& popup) const;
    bool MayShow(const engine::TypeInfo& popup) const;
    bool HasSomethingOfThePlayer() const;
    void Offer(const engine::TypeInfo& popup);
    void ShowNextView();
    void RecordShow(const engine::TypeInfo& popup);

    PopupTypes allType;
    std::map<const engine::TypeInfo*, EViewShowOrder> allOrders;
    std::map<const engine::TypeInfo*, ShowTypePopup> allPopups;
    std::map<const engine::TypeInfo*, bool (*)()> refAction;
    std::vector<std::string> showTypeName; // `EveryTime` popups of this run
    std::shared_ptr<PopupWindowData> popupWindowData;
    PopupTypes showTypes; // on their way to the queue
};

} // namespace vistoro
