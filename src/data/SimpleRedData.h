#pragma once

namespace vistoro {

/// The red dots that say "something new" on the home screen's buttons.
class SimpleRedData {
public:
    static bool IsShowChallengeRed();
    static void SetIsShowChallengeRed(bool isShown);
    static bool IsShowMatchRed();
    static void SetIsShowMatchRed(bool isShown);
    static bool IsShowEventRed();
    static void SetIsShowEventRed(bool isShown);
};

} // namespace vistoro
