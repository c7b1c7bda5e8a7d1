#pragma once

#include "level/MapLevelBase.h"

namespace vistoro {

/// What the short modes share: such a level is played in one go, thing by thing, and nothing of
/// it is stored. Who leaves begins anew.
class OneGoMapLevel : public MapLevelBase {
public:
    using MapLevelBase::MapLevelBase;

    int TreasureFindCount() const override { return findCount; }
    int ResidueTreasureCount() const override { return static_cast<int>(hidden.size()); }
    std::vector<engine::Ref<engine::Object>> ItemsInReach() const override { return hidden; }
    engine::Ref<engine::Object> HintTarget() const override { return hidden.empty() ? nullptr : hidden.front(); }
    bool IsContinue() const override { return false; }
    virtual bool IsPassed() const { return hidden.empty(); } ///< everything is found: the result is on its way

protected:
    void OnSceneLoaded() override;
    void OnUnLoadLeveled() override;

    void Hide(engine::Ref<engine::Object> item) { hidden.push_back(std::move(item)); } ///< it can be found from now on
    /// The player has found it. False when there was nothing to find, as in a second tap on the same thing.
    bool Take(const engine::Ref<engine::Object>& item);
    /// After `Take`. `seen` runs when the player has seen it.
    void TellFind(const Find& find, const engine::Action& seen = {}) const;

private:
    std::vector<engine::Ref<engine::Object>> hidden; // not found yet
    int findCount = 0;
};

} // namespace vistoro
