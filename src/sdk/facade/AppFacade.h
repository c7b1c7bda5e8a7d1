#pragma once

#include <functional>
#include <string>

namespace Talvo {

class TalvoSDKModel;
struct TalvoAppVersion;
struct TalvoSettings;

/// Who plays, which build this is, and what the device offers.
class AppFacade {
public:
    // The player and the installation, as the services know them. Those that open the account are for
    // support and developers; a log shows them `Masked`.

    static std::string UID(); ///< at the publisher; empty before the first login
    static std::string UUID();
    static std::string DeviceId();
    static std::string PushToken();
    static std::string AuthToken();
    static std::string FirebaseId();
    static std::string AdjustId();
    static std::string GSADID(); ///< for advertisements
    static std::string IDFA(); ///< the same on the other phones
    static bool IsNewUser();

    // What the SDK remembers of the player.

    static TalvoSDKModel& Model();
    static int BLevel(); ///< the highest main level reached
    static void SetBLevel(int level); ///< a lower one is refused
    static int BPlay(); ///< levels passed
    static void SetBPlay(int count);
    /// Wipes everything that this installation keeps in its preferences, the game's values too. `Model` stays in
    /// memory, and is saved with its next change.
    static void ClearData();

    // The game.

    static const ::Talvo::TalvoSettings& TalvoSettings();
    static ::Talvo::TalvoAppVersion TalvoAppVersion();
    static std::string AppVersion();
    static std::string AppVersionCode();
    static std::string AppVersionString(); ///< both
    static std::string AppBundleId(); ///< empty until the services configuration counts
    static std::string CdnHost();
    static std::string SupportEmail();
    static std::string PrivacyUrl();
    static std::string TermsUrl();
    static std::string StoreUrl();
    static std::string GetNetworkStatus(); ///< "wifi", "mobile" or "none"
    static int GetAndroidSystemVersion(); ///< the API level

    static void OpenURL(const std::string& url); ///< over the game
    static void OpenPrivacyPage();
    static void OpenTermsPage();
    static void ShowRating(); ///< the store's own question
    /// Opens a mail in the player's own program. Empty texts are filled in.
    static void SetEmailFeedback(const std::string& email, const std::string& subject, const std::string& body = {});

    // Notices.

    static std::string GetNotificationStatus(); ///< "granted" or "denied"
    static bool IsNotificationPermissionGranted();
    static void RequestNotificationPermission(std::function<void(const std::string& status)> callback = {});
    /// Tells the publisher whether the player wants notices, until it has heard. The latest wish counts.
    static void SetPushNotificationEnabled(bool isEnabled);
};

} // namespace Talvo
