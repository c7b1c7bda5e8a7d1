#pragma once

#include "engine/scene/Component.h"

namespace vistoro {

struct LevelViewShowEvent;
struct OnFindItemEventSuccess;

/// Sits beside the prop bar and brings the compass into it: at once for players who know it,
/// and for new ones with a gift and a lesson, in the middle of their first map.
class CompassManager : public engine::Component {
public:
    static void Describe(engine::Type<CompassManager>& type);

    void OnCreate() override;

private:
    void OnLevelShown(const LevelViewShowEvent&);
    void OnFind(const OnFindItemEventSuccess&);
    void TryShowCompassGuide(int findCount);

    bool isGuideOver = false; // in this level, also when that can't be saved
};

} // namespace vistoro
