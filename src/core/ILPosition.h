#pragma once

#include "engine/scene/Component.h"

namespace vistoro {

struct EventChangeLanguage;

/// Moves its element to a place of its own in each language, where texts of different
/// length need it. Languages without one share the English place.
class ILPosition : public engine::Component {
public:
    static void Describe(engine::Type<ILPosition>& type);

    /// From the element's anchors.
    engine::Vector2 English, Chinese, ChineseTW, Japanese, Korean, French, German, Russian, Italian, Portuguese,
        Spanish, Dutch, Vietnamese, Turkish, Indonesian, Polish, Malay, Thai, Greek, Arabic, Hebrew, Swedish, Danish,
        Norwegian, Finnish, Icelandic, Filipino;

    void OnCreate() override;

private:
    void OnChangeLanguage(const EventChangeLanguage&) { Move(); }
    void Move();
};

} // namespace vistoro
