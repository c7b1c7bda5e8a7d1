#pragma once

#include "core/MyRect.h"
#include "engine/scene/Component.h"
#include "engine/types/Callback.h"
#include "services/analytics/EventKinds.h"

#include <vector>

namespace engine {
class Template;
}

namespace vistoro {

class NewRadarItem;
struct LevelLeaveEvent;
struct LevelViewShowEvent;
struct OnFindItemEventSuccess;

/// The radar that grows with the player's finds. Once activated it scans for a while and then
/// knows a target; the player asks for it and gets a circle in the picture that holds at
/// least one hidden thing. A find in the circle starts the next scan.
///
/// It sits beside the prop bar and so lives as long as the level's screen: a radar's level
/// lasts for one visit.
class NewRadarManager : public engine::Component {
public:
    static void Describe(engine::Type<NewRadarManager>& type);
    static engine::Ref<NewRadarManager> Current(); ///< of the running level, or none

    bool IsActivate() const { return isActivate; }
    void ActivateRadar(EventKinds::ERadar2Activation kind);
    void Lift(EventKinds::ERadar2Activation kind); ///< starts it; when it runs, by a level
    bool UseBattery(); ///< lifts it for one; false: there is none, and the store opens

    int NewRadarLevel() const { return newRadarLevel; } ///< from 0; players see one more
    bool IsRadarLevelMax() const;
    void AddRadarLevel(EventKinds::ERadar2Activation kind); ///< at the highest one: the scan is over
    int FindItemCount() const { return findItemCount; } ///< towards the next level
    int GetThisLevelToNextLevelNeedFindCount() const;

    float Time() const { return time; } ///< seconds of the running scan
    int MaxTime() const; ///< that a scan takes
    bool HasTargets() const; ///< else the level is ending
    bool IsCanShowNewRadarItem() const { return isCanShowNewRadarItem && HasTargets(); } ///< a target waits
    bool IsShowNewRadarItem() const { return static_cast<bool>(newRadarItem); } ///< a circle is in the picture
    const engine::Ref<NewRadarItem>& GetNewRadarItem() const { return newRadarItem; }

    /// Marks the target that waits and leads the camera there. Without anything to find it goes on waiting.
    void CreatNewRadarItem();
    void MoveCameraToNewRadarItem(engine::Action arrived = {}); ///< nothing without a circle

    /// Where the middle of a circle may lie while these quarters are open, given in order: all rectangles
    /// that they make.
    static std::vector<MyRect> Region(const std::vector<int>& openAreas, engine::Vector2 tile, float margin);
    /// A middle for the circle around this place: not right on it, and within the region if it can be.
    static engine::Vector2 GetPoint(engine::Vector2 target, const std::vector<MyRect>& region, float distance);

    void OnCreate() override;
    void OnUpdate() override;
    void OnDestroy() override;

private:
    void OnLevelShown(const LevelViewShowEvent&);
    void OnFind(const OnFindItemEventSuccess&);
    void OnLeave(const LevelLeaveEvent& event);
    void TryTeach(); ///< in every visit, until the player has used its gifts
    void AddFindItemCount(int count);
    void ShowLevelUp();
    bool IsScanSeen() const;

    engine::Ref<engine::Template> marker;
    engine::Ref<NewRadarItem> newRadarItem;
    bool isActivate = false;
    bool isCanShowNewRadarItem = false;
    bool isLeaving = false; // the player has agreed to lose its level
    bool isTaught = false; // in this visit; the lesson may still wait for its turn
    float time = 0;
    int findItemCount = 0, newRadarLevel = 0;
};

} // namespace vistoro
