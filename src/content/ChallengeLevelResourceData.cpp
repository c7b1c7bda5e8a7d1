#include "content/ChallengeLevelResourceData.h"

#include "content/ResourceSubstitutionManager.h"
#include "data/AllConfigManager.h"
#include "engine/app/App.h"

#include <algorithm>
#include <map>

namespace vistoro {

namespace {

struct AllLevels {
    std::map<std::pair<ChallengeType, int>, std::unique_ptr<ChallengeLevelResourceData>> data;
};

} // namespace

engine::Ref<ChallengeLevelResourceData> ChallengeLevelResourceData::GetChallengeLevelResourceData(
    ::vistoro::ChallengeType type, int index)
{
    std::unique_ptr<ChallengeLevelResourceData>& data = engine::PerRun<AllLevels>().data[{ type, index }];
    const auto config = AllConfigManager::challengeTypesLevelConfig();
    if (data == nullptr && config != nullptr) {
        const auto& types = config->allTypeBalloonLevels;
        const auto found = std::find_if(
            types.begin(), types.end(), [&](const ChallengeTypeLevel& each) { return each.ChallengeType == type; });
        if (found != types.end() && index >= 0 && index < std::ssize(found->Levels)) {
            const auto& level = found->Levels[static_cast<std::size_t>(index)];
            data = std::make_unique<ChallengeLevelResourceData>(level, type, index);
        }
    }
    return data.get();
}

ChallengeLevelResourceData::ChallengeLevelResourceData(
    ChallengeLevelData levelData, ::vistoro::ChallengeType type, int index)
    : levelData(std::move(levelData)),
      challengeType(type),
      index(index)
{
}

engine::Ref<::vistoro::ChallengeLevelResourceConfig> ChallengeLevelResourceData::ChallengeLevelResourceConfig() const
{
    if (!challengeLevelResourceConfig) {
        challengeLevelResourceConfig =
            ResourceSubstitutionManager::Instance().GetChallengeLevelResourceData(challengeType, LevelID());
    }
    return challengeLevelResourceConfig;
}

bool ChallengeLevelResourceData::IsAvailable() const
{
    const auto files = ChallengeLevelResourceConfig();
    return files && files->IsAvailable();
}

bool ChallengeLevelResourceData::ThumbnailIsAvailable() const
{
    const auto files = ChallengeLevelResourceConfig();
    return files && files->Thumbnail().IsAvailable();
}

float ChallengeLevelResourceData::GetDownLoadProgress() const
{
    const auto files = ChallengeLevelResourceConfig();
    return files ? files->DownLoadProgress() : 0;
}

void ChallengeLevelResourceData::TryDownLoad()
{
    if (const auto files = ChallengeLevelResourceConfig()) {
        files->TryDownLoad();
    }
}

void ChallengeLevelResourceData::TryCancelDownload()
{
    if (const auto files = ChallengeLevelResourceConfig()) {
        files->TryCancelDownload();
    }
}

void ChallengeLevelResourceData::TryMoveFirst()
{
    if (const auto files = ChallengeLevelResourceConfig()) {
        files->TryMoveFirst();
    }
}

void ChallengeLevelResourceData::GetThumbnail(AssetPicture::Callback callback)
{
    if (const auto files = ChallengeLevelResourceConfig()) {
        files->GetThumbnailAsset(std::move(callback));
    }
}

} // namespace vistoro
