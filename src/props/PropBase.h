#pragma once

#include "core/GameTypes.h"
#include "engine/scene/Component.h"

namespace engine {
class Button;
class Image;
class Label;
} // namespace engine

namespace vistoro {

struct EventIAPSuccess;
struct EventPropNumChange;
struct ExchangePropsEvent;
struct OnRestoreSuccess;

/// A prop's button: its icon with how many the player has, or a plus when there are none.
/// Each prop has its `Use`, which a tap calls.
class PropBase : public engine::Component {
public:
    static void Describe(engine::Type<PropBase>& type);

    virtual PropsType EPropsType() const = 0;
    virtual void InitPropPanel(); ///< the owner calls it once
    virtual bool CheckPropCount() const; ///< the player has none
    virtual void RefreshPropPanel();
    void SetDisablePropButton(bool isInteractable);

protected:
    int Count() const;

    engine::Ref<engine::Image> propIcon;
    engine::Ref<engine::Object> addIcon, countIcon;
    engine::Ref<engine::Label> count;
    engine::Ref<engine::Button> propBtn;

private:
    void OnExchange(const ExchangePropsEvent&) { RefreshPropPanel(); }
    void OnPurchase(const EventIAPSuccess&) { RefreshPropPanel(); }
    void OnRestored(const OnRestoreSuccess&) { RefreshPropPanel(); }
    void OnNumChange(const EventPropNumChange& event);
};

} // namespace vistoro
