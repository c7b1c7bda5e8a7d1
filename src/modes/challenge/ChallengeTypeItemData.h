#pragma once

#include "core/GameTypes.h"
#include "engine/types/Ref.h"
#include "engine/types/Vector.h"

#include <string>
#include <vector>

namespace engine {
class Label;
class Sprite;
template <class T> class Type;
} // namespace engine

namespace vistoro {

/// How a kind of challenge looks and speaks in lists, levels and dialogs.
struct ChallengeTypeItemData {
    static void Describe(engine::Type<ChallengeTypeItemData>& type);
    static const ChallengeTypeItemData& Of(ChallengeType type); ///< an empty one for a kind without
    /// The game sets them at the start.
    static void SetAll(std::vector<ChallengeTypeItemData> items);

    ChallengeType challengeType = ChallengeType::None;
    engine::Ref<engine::Sprite> mainSprite, failSprite, descriptionSprite;
    engine::Color outlineColor;

    /// Around the letters, as wide as the text's own outline.
    void SetOutline(engine::Label& text) const;

    // Texts, in the player's language. Levels count from 1.

    static std::string GetChallengeTypeTitle(ChallengeType type);
    static std::string GetChallengeTypeTutorialTitle(ChallengeType type, int level); ///< "Balloons - 03"
    static std::string GetChallengeTypeDescriptions(ChallengeType type, int total, int seconds);
    static std::string GetGetChallengeItemName(ChallengeType type); ///< of what is to be found
};

} // namespace vistoro
