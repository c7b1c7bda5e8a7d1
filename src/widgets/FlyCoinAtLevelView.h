#pragma once

#include "engine/scene/Component.h"
#include "engine/types/Callback.h"

namespace vistoro {

class LevelQuestCoinEndPos;

/// The coin counter that comes down over a level when a quest pays: it waits above the
/// screen's edge, lets the coins land, and goes up again when the last flight has ended.
///
/// There is none without a level screen, or when it cannot be loaded. Whoever wanted it then
/// runs its own close action at once, because others wait for that:
///
///     const auto panel = co_await FlyCoinAtLevelView::GetFlyCoinAtLevelViewAsync();
///     panel ? panel->ShowAnimation(from, coins, reward, close) : close();
class FlyCoinAtLevelView : public engine::Component {
public:
    static void Describe(engine::Type<FlyCoinAtLevelView>& type);

    /// The running level's one panel, made when it is first asked for.
    static engine::Task<engine::Ref<FlyCoinAtLevelView>> GetFlyCoinAtLevelViewAsync();

    /// Coins fly from this point of the interface's world, and the number counts from
    /// `startCoinCount` on. The close action runs once, at the end.
    void ShowAnimation(const engine::Vector3& coinStartPos, int startCoinCount, int addCoinCount,
        engine::Action closeAction);

private:
    engine::Vector3 ShownPlace() const;
    void OnFlightEnded();

    engine::Ref<LevelQuestCoinEndPos> levelQuestCoinEndPos;
    int showCount = 0; ///< flights under way
};

} // namespace vistoro
