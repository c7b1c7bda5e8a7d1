#pragma once

#include "engine/types/Ref.h"

#include <optional>
#include <string>
#include <vector>

namespace engine {
class Sprite;
}

namespace vistoro {

class ResumableMapLevel;

/// What the time quest asks for.
struct LevelQuestData {
    std::string nameId; ///< a kind of thing: any of them will do
    engine::Ref<engine::Sprite> thumbnail;
    int questAwardCoin = 0;
};

/// The rules of the time quest: each thing that is found in time pays, and the next one pays
/// more. Late, and it goes on from the first quest level. Nothing of it is stored.
class LevelQuestUILogic {
public:
    explicit LevelQuestUILogic(engine::Ref<ResumableMapLevel> level) : level(std::move(level)) { }

    /// Asks for another thing; false when nothing can be found now. One that was asked for
    /// before comes again only after all others.
    bool RequestLevelQuest();
    const std::optional<LevelQuestData>& QuestData() const { return questData; }
    int QuestLevel() const { return questLevel; } ///< from 0

    /// The player found this. When it was asked for, its coins are the player's now, and the
    /// next target is one level higher.
    bool FindItem(const std::string& nameId, int findCount);

    void Pass(float seconds) { time += seconds; }
    bool IsOver() const { return time > QuestTime(); }
    void BeginAnew(); ///< the time was up: nothing is asked for until the next request
    int RemainTime() const; ///< seconds, a begun one counted whole
    float GetProgress() const; ///< how much of the time is left, from 1 to 0

private:
    float QuestTime() const;

    engine::Ref<ResumableMapLevel> level;
    std::optional<LevelQuestData> questData;
    int questLevel = 0;
    std::vector<std::string> showItemName; // asked for so far
    float time = 0; // seconds spent on the target
};

} // namespace vistoro
