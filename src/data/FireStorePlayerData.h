#pragma once

#include "core/GameTypes.h"
#include "engine/types/OrderedMap.h"

#include <functional>
#include <optional>
#include <string>
#include <variant>
#include <vector>

namespace engine {
template <class T> class Type;
}

namespace vistoro {

/// What the cloud knows of one map.
struct FireStorePlayerMapInfo {
    static void Describe(engine::Type<FireStorePlayerMapInfo>& type);

    int mainPass = 0, matchPass = 0, coinLevelUsedCount = 0;
};

/// The cloud copy of the player's progress: the shape of its document, and how it is
/// read and written.
///
/// An install that doesn't know its copy yet (no `PlayerData::UUID`) may be new, with
/// the player's old wealth in the cloud. Until the copy was restored, or has nothing
/// that is better than what is here, such an install only ever raises its values.
class FireStorePlayerData {
public:
    static void Describe(engine::Type<FireStorePlayerData>& type);

    // The fields of the document. What it lacks reads as 0, false or none.

    std::optional<std::string> uuid;
    int coin = 0, magnifier = 0, hourglass = 0, battery = 0, compass = 0;
    bool is_no_ad = false, is_payer = false, has_try_free_trial = false;
    std::optional<std::string> subscription;
    double pay_money = 0;
    bool has_get_month_sub_reward = false;
    std::optional<std::vector<std::string>> advanced_map;
    int main_level = 0;
    int played_level_count = 0;
    int c_balloon = 0, c_thief = 0, c_puppies = 0, c_diamond = 0; ///< passed levels of the challenges
    std::optional<std::vector<int>> main_pass_arr,
        match_pass_arr; ///< of old documents: passes in the order of the maps
    std::optional<engine::OrderedMap<std::string, FireStorePlayerMapInfo>> map_info;
    std::optional<std::vector<std::string>> collection_card;
    int vitality_count = 0;

    int GetMainLevel() const; ///< free maps passed, to compare with the player's own
    /// The passes of every map, also from an old document. Only names that can be maps.
    engine::OrderedMap<std::string, FireStorePlayerMapInfo> MapPasses() const;
    std::vector<std::pair<ChallengeType, int>> ChallengeProgress() const;
    static std::vector<std::string> SafeNames(const std::vector<std::string>& names);

    // The copy itself. Without a network nothing is written, and a line in the log says so. What the copy
    // has missed follows with the next change that gets through, and everything with the first one of each
    // start. What changes before the first sign-in has ended is written after it.

    using Field = std::pair<std::string, std::variant<bool, int, double, std::string>>;

    static bool IsCanUploadPlayerData();
    /// Brings the whole copy up to date. Does nothing while there is none: the first
    /// single field creates it.
    static void UploadAllPlayerData();
    static void UploadCustomData(const std::vector<Field>& datas);
    static void UploadWaitingData(); ///< the fields that had to wait
    /// One of the two is called, in a later frame. The text is for the player.
    static void FetchUserData(std::function<void(const FireStorePlayerData&)> successCallback,
        std::function<void(const std::string&)> failCallback);
    static FireStorePlayerData GenerateFireStorePlayerData(); ///< what is here now

private:
    void Merge(const FireStorePlayerData& cloud);
    void RaiseTo(const FireStorePlayerData& cloud);
    static void FetchUserDataSuccess(const FireStorePlayerData& cloud);
};

} // namespace vistoro
