#pragma once

#include "core/Singleton.h"
#include "engine/async/Task.h"
#include "engine/types/Callback.h"

namespace vistoro {

struct ScreenChange;

/// The game's bridge to the publisher's SDK: starts it with the game's options and
/// listens to what it reports. A failed fetch of the remote configuration is
/// repeated every five seconds until one succeeds.
class TalvoSDKService : public Singleton<TalvoSDKService>, public engine::Tracked {
public:
    /// Starts the SDK; later calls do nothing. The action runs when the cloud backend
    /// is ready, and never when it can't be used.
    void InitService(engine::Action onFirebaseReady);

    /// Whether the store knows of a running subscription. There is no store yet.
    bool IsSubscribed() const { return false; }

private:
    void OnScreenChange(const ScreenChange& event);
    void OnAppPaused(bool isPaused);
    void OnAppQuit();
    void OnFirebaseReady(bool isSuccess);
    void OnTalvoServiceReady();
    void OnRemoteFetchComplete(bool isSuccess);

    engine::Action _onFirebaseReady;
    bool _initService = false;
};

} // namespace vistoro
