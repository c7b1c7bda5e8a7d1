#pragma once

#include "engine/scene/Component.h"

#include <vector>

namespace engine {
class RectTransform;
}

namespace vistoro {

/// A row that begins where reading does: in Arabic and Hebrew all below it changes sides, and its
/// texts hang from the right. The row itself stays where it is, unless it is told to move too; a row within it sees to its own inside.
class FollowsReading : public engine::Component {
public:
    static void Describe(engine::Type<FollowsReading>& type);

    void OnCreate() override;
    void OnDestroy() override;

private:
    void Follow();

    std::vector<engine::Ref<engine::RectTransform>> pointers; ///< pictures that point onwards, such as arrows
    bool movesItself = false; ///< such as a dialog's cross; for what doesn't lie in another such row
    bool isMirrored = false;
};

} // namespace vistoro
