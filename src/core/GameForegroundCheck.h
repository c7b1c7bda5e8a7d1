#pragma once

#include "core/ComponentSingleton.h"

namespace vistoro {

/// Knows whether the player is there, and raises `GameForegroundEvent` on every change after which the game
/// has the focus and is not paused.
class GameForegroundCheck : public ComponentSingleton<GameForegroundCheck> {
public:
    static void Describe(engine::Type<GameForegroundCheck>& type);

    bool IsForeground() const { return hasFocus && !isPause; }

    void OnCreate() override;
    void OnStart() override;

private:
    void OnApplicationFocus(bool hasItNow);
    void OnApplicationPause(bool isItNow);
    void RaiseInForeground() const;

    bool hasFocus = false;
    bool isPause = false;
};

} // namespace vistoro
