#pragma once

#include "core/GameTypes.h"
#include "engine/scene/Component.h"
#include "engine/types/Callback.h"
#include "engine/ui/PointerEvents.h"

namespace engine {
class Button;
class CanvasGroup;
class RecyclingList;
} // namespace engine

namespace vistoro {

/// Tells others of the drags on its object, which belong to a scroll view there.
class ScrollRectEvent : public engine::Component, public engine::DragHandler {
public:
    static void Describe(engine::Type<ScrollRectEvent>& type);

    engine::Callback<void(const engine::PointerEvent&)> OnBeginDragAction, OnEndDragAction;

    void OnBeginDrag(const engine::PointerEvent& event) override { OnBeginDragAction(event); }
    void OnDrag(const engine::PointerEvent&) override { }
    void OnEndDrag(const engine::PointerEvent& event) override { OnEndDragAction(event); }
};

/// Two buttons over a long map list, one up and one down: to the player's current map, and
/// from there to the end. They come when a finger moves the list and go when it has rested.
class ScrollerTopBottomButton : public engine::Component {
public:
    static void Describe(engine::Type<ScrollerTopBottomButton>& type);

    void Init(const engine::Ref<engine::RecyclingList>& mapList, EMainType eMainType);

    /// Where the list stands with the current map in the middle: 1 is the top, 0 the
    /// bottom. `current` maps lie before it; the height is that of the list's window.
    static float PositionOfCurrentMap(int current, int mapCount, float listHeight);

    void OnUpdate() override;

private:
    enum class Way { Up, Down };

    void OnBeginDrag(const engine::PointerEvent&);
    void OnEndDrag(const engine::PointerEvent&);
    void OnTopBtn() { Jump(Way::Up); }
    void OnBottomBtn() { Jump(Way::Down); }
    void Jump(Way way);
    float CurrentMapPosition() const;
    static void Show(const engine::Ref<engine::Button>& button);
    static void FadeOut(const engine::Ref<engine::Button>& button);

    engine::Ref<engine::Button> m_btnTopBtn, m_btnBottomBtn; // each with a canvas group
    float m_hideTopBottomTimeCD = 3; // seconds without a drag
    float m_hideTopBottomTime = 0; // since the last one
    bool m_freezeHideTopBottomTime = true; // while a finger moves the list, and before the first time
    engine::Ref<engine::RecyclingList> list;
    EMainType _eMainType = EMainType::Free;
};

} // namespace vistoro
