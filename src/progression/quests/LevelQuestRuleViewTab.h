#pragma once

#include "engine/scene/Component.h"

#include <vector>

namespace engine {
class Label;
}

namespace vistoro {

/// What one quest level of the time quest pays.
class LevelQuestRuleViewTab : public engine::Component {
public:
    static void Describe(engine::Type<LevelQuestRuleViewTab>& type);
    void Show(int coins, bool isSelect);

private:
    engine::Ref<engine::Label> text;
    engine::Ref<engine::Object> highlight; // of the level that the player has reached
};

/// All of them in a row, as far as the quest goes.
class LevelQuestRewards : public engine::Component {
public:
    static void Describe(engine::Type<LevelQuestRewards>& type);
    void Show(int questLevel); ///< from 0

private:
    engine::Ref<engine::Object> levelQuestRuleViewTabOriginal; // copied for each level
};

} // namespace vistoro
