#pragma once

#include "engine/scene/Component.h"

namespace engine {
class AudioSource;
class CanvasGroup;
class Label;
} // namespace engine

namespace showcase {

/// A dialog with a present. It shows the usual way of a popup: the dark veil fades
/// in, the window pops up, and the player's coins count up when the gift is taken.
class GiftDialog : public engine::Component {
public:
    static void Describe(engine::Type<GiftDialog>& type);

    void Open();
    void Close();
    void Take(); ///< the button's action: coins, a sound, and good-bye

private:
    void ShowCoins(int value);

    engine::Ref<engine::Object> view; ///< all of it, the veil included
    engine::Ref<engine::Object> window;
    engine::Ref<engine::CanvasGroup> group;
    engine::Ref<engine::Label> coinLabel;
    engine::Ref<engine::AudioSource> opening, coinSound;
    int coins = 0, gift = 250;
    int shownCoins = 0; ///< on its way to `coins`
};

} // namespace showcase
