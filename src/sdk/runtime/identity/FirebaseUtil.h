#pragma once

#include "sdk/outside/CloudBackend.h"

#include <functional>
#include <optional>
#include <string>

namespace Talvo {

/// Wakes the cloud backend and finds out who is playing: the publisher's backend makes an account
/// for the device, and its token opens the cloud. The player notices nothing. Without a network
/// they play on, and all of it follows when there is one. (The game has a class of the same name
/// for what it asks of the cloud.)
class FirebaseUtil {
public:
    /// All on the main thread, in a later frame. The last three only come with a usable backend.
    struct Answers {
        std::function<void(bool isAvailable)> deps; ///< first of all, once
        std::function<void(const std::string& id)> firebaseId; ///< of this installation; empty: it has none
        std::function<void(bool isSuccess)> uid; ///< `ZPVConfig::ZPV_UID` is known
        std::function<void(bool isSuccess, const std::optional<CloudUser>& user)> login;
    };
    static void Init(Answers answers);
    static bool IsFirebaseInitialized(); ///< the backend can be used
    static bool IsReady() { return IsFirebaseInitialized(); }

    /// Whether `Init` fetches the address for push messages by itself.
    static void SetAutoFetchFcmToken(bool isOn);
    static void StartFetchFcmToken();
    /// Tells the publisher's backend of this device, again and again until it has heard.
    static void UploadDeviceInfo();
};

} // namespace Talvo
