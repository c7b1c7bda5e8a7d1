#pragma once

#include "engine/async/Task.h"
#include "engine/scene/Component.h"

#include <string>

namespace engine {
class RectTransform;
}

namespace vistoro {

class MoveEffect;

/// What the widgets of both quests have in common. They live in the right column beside the
/// picture; what was found flies into them, and their coins fly to the counter at the top.
class QuestWidget : public engine::Component {
public:
    static void Describe(engine::Type<QuestWidget>& type);

protected:
    static constexpr float FlightSeconds = 1; ///< from the picture into the widget

    engine::Ref<MoveEffect> Column() const;
    engine::Ref<engine::RectTransform> Rect() const;
    /// While the column is hidden, the widget comes alone to show something, and goes again.
    void TryMoveItemInScreen() const;
    void TryMoveItemOutScreen() const;
    void SetIsTop(bool isTop); ///< above the veil of a lesson, and in sight

    /// The object flies from this point of the picture to the middle of the widget.
    void Fly(const engine::Ref<engine::Object>& object, const engine::Vector3& worldPlace) const;
    void FlySpark(const engine::Vector3& worldPlace) const;
    void Bump() const; ///< something has arrived
    /// Shows the `paidCoins`. Ends when the last one has landed, or at once when there is no counter.
    engine::Task<> FlyCoins(engine::Ref<engine::Object> from);

    engine::Ref<engine::Object> body; ///< all that is seen; the column moves the widget itself
    int paidCoins = 0; ///< that still have to fly: the player owns them already

private:
    engine::Ref<engine::Object> flyItemCenter; ///< bends the way into the widget
};

} // namespace vistoro
