#pragma once

#include "engine/scene/Component.h"

namespace engine {
class Label;
}

namespace vistoro {

class MoveEffect;
struct BigLevelViewItemShowEvent;

/// The gift bag beside the picture, with the time that is left. A tap shows what is in it.
///
/// It stands in the screens of a map's own levels, Find-it and Pairs, and appears there while there is a bag to buy.
class BigLevelViewItem : public engine::Component {
public:
    static void Describe(engine::Type<BigLevelViewItem>& type);

    void OnClick();

    void OnCreate() override;
    void OnStart() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    void Show();
    void OnFirstBag(const BigLevelViewItemShowEvent&) { Show(); }
    void EverySecond();

    engine::Ref<MoveEffect> moveEffect; ///< the columns beside the picture
    engine::Ref<engine::Label> timeText;
};

} // namespace vistoro
