#include "content/ChallengeLevelResourceData.h"

#include "content/GameAssetMgr.h"
#include "content/PackageConfig.h"
#include "content/ResourceSubstitutionManager.h"
#include "core/GameDefine.h"
#include "data/AllConfigManager.h"
#include "engine/app/App.h"
#include "engine/render/Texture.h"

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

void ChallengeLevelResourceData::GetThumbnail(
    const engine::Callback<void(const engine::Ref<engine::Texture>&)>& loaded) const
{
    const auto files = ChallengeLevelResourceConfig();
    if (!files) {
        return;
    }
    const LevelIndependentAssets& file = files->Thumbnail();
    const auto manager = GameAssetMgr::Instance();
    if (file.IsPackageAsset()) {
        manager->LoadAssetAsync<engine::Texture>(PackageConfig::PictureAddress(file.UsablePath()), loaded);
    } else if (const auto picture =
                   manager->LoadPicture(GameDefine::ABCategory_ChallengeThumbnail, file.UsablePath())) {
        loaded(picture);
    }
}

} // namespace vistoro
