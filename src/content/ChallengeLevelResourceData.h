#pragma once

#include "content/ChallengeLevelResourceConfig.h"
#include "data/ChallengeTypesLevelConfig.h"

namespace vistoro {

/// What the list of challenges shows and opens: an entry of the configuration with its
/// files. A level whose map is on no list has no files; they are looked for again at each use.
class ChallengeLevelResourceData : public engine::Tracked {
public:
    /// The same object for the same level, all through the run. None outside the configuration.
    static engine::Ref<ChallengeLevelResourceData> GetChallengeLevelResourceData(ChallengeType type, int index);

    ChallengeLevelResourceData(ChallengeLevelData levelData, ChallengeType type, int index);

    const std::string& LevelID() const { return levelData.level_id; }
    const std::string& MapID() const { return levelData.map_id; }
    ::vistoro::ChallengeType ChallengeType() const { return challengeType; }
    int Index() const { return index; } ///< among the levels of its type
    const ChallengeLevelData& LevelData() const { return levelData; }
    engine::Ref<::vistoro::ChallengeLevelResourceConfig> ChallengeLevelResourceConfig() const; ///< may be none

    bool IsAvailable() const;
    bool ThumbnailIsAvailable() const;
    float GetDownLoadProgress() const;
    void TryDownLoad();
    void TryCancelDownload();
    void TryMoveFirst();
    void GetThumbnail(AssetPicture::Callback callback); ///< see `AssetPicture`

private:
    ChallengeLevelData levelData;
    ::vistoro::ChallengeType challengeType;
    int index;
    mutable engine::Ref<::vistoro::ChallengeLevelResourceConfig> challengeLevelResourceConfig;
};

} // namespace vistoro
