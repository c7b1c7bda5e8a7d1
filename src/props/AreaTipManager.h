#pragma once

#include "engine/scene/Component.h"

namespace vistoro {

struct OnFindItemEventSuccess;

/// Zone hints tell in which quarters of the picture a listed thing still hides. Until the
/// player has used the switch, the remote configuration says whether they are on.
///
/// As a component it sits beside the prop bar and has them explained in the first map.
class AreaTipManager : public engine::Component {
public:
    static void Describe(engine::Type<AreaTipManager>& type);

    static bool GetAreaTipEnable();
    static void SetSettingAreaTipEnable(bool enable); ///< the player's own choice

    static void ShowAreaTipsGuide(); ///< the lesson, when the level has room for it

    void OnCreate() override;

private:
    void TryShowAreaTipsGuide(const OnFindItemEventSuccess&);
};

} // namespace vistoro
