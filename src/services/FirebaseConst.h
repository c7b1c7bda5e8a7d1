#pragma once

namespace vistoro {

/// Where the game's things lie in the cloud.
struct FirebaseConst {
    // Collections of documents.
    static constexpr const char* Users = "zq_users"; ///< what each signed-in player has reached
    static constexpr const char* GameConfig = "game_config";
    static constexpr const char* GameResources = "game_resources"; ///< see `FirebaseUtil::GetResourcesUpdateTime`
    static constexpr const char* UpdateAt = "update_at"; ///< the field that tells when a document has changed

    // A stored file's address: the storage's own, the folder, `DIR`, the file's name, `END`.
    static constexpr const char* DIR = "%2F";
    static constexpr const char* END = "?alt=media";
};

} // namespace vistoro
