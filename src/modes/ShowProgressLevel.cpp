#include "modes/ShowProgressLevel.h"

#include "core/GameLog.h"
#include "core/NetworkUtil.h"
#include "core/NoWifiPopupView.h"
#include "core/ViewMgr.h"
#include "modes/DownLoadingAssetsTipView.h"

#include <algorithm>

namespace vistoro {

namespace {

LevelPlace PlaceOf(const MainLevel& level, GameType gameType)
{
    return { gameType, level.eMainType, level.mapID };
}

engine::Action Opening(const std::shared_ptr<MainLevel>& level, const OpenMapLevel& open)
{
    return [level, open] {
        if (open) {
            open(*level);
        }
    };
}

} // namespace

void ShowProgressLevelBase::ShowView(const std::shared_ptr<ShowProgressLevelBase>& level)
{
    if (NetworkUtil::IsNetAvaliable()) {
        Analytics::DownloadingPopupImp(level->place, level->ChallengeType());
        ViewMgr::Instance()->ShowView<DownLoadingAssetsTipView>({ .data = ViewDatas::Of(level) });
    } else {
        GameLog::LogWarning("无网络连接");
        Analytics::NoWifiPopupImp(level->place, level->ChallengeType());
        ViewMgr::Instance()->ShowView<NoWifiPopupView>();
    }
}

ShowProgressLevelMain::ShowProgressLevelMain(const std::shared_ptr<MainLevel>& level, const OpenMapLevel& open)
    : ShowProgressLevelBase(PlaceOf(*level, GameType::FindIt), Opening(level, open)),
      files(level->finditMapAsset)
{
}

void ShowProgressLevelMain::OnShow()
{
    files->TryDownLoadAssets();
    files->TryMoveFirst();
}

ShowProgressLevelMatch::ShowProgressLevelMatch(const std::shared_ptr<MainLevel>& level, const OpenMapLevel& open)
    : ShowProgressLevelBase(PlaceOf(*level, GameType::Match), Opening(level, open)),
      files(level->matchMapAsset)
{
}

void ShowProgressLevelMatch::OnShow()
{
    files->TryDownLoadAssets();
    files->TryMoveFirst();
}

ShowProgressLevelCoin::ShowProgressLevelCoin(const std::shared_ptr<MainLevel>& level, const OpenMapLevel& open)
    : ShowProgressLevelBase(PlaceOf(*level, GameType::Coin), Opening(level, open)),
      files(level->coinLevel)
{
}

void ShowProgressLevelCoin::OnShow()
{
    files->TryDownLoad();
    files->TryMoveFirst();
}

ShowProgressLevelChallenge::ShowProgressLevelChallenge(
    engine::Ref<ChallengeLevelResourceData> level, engine::Action open)
    : ShowProgressLevelBase({ GameType::Challenge, EMainType::Free, level->LevelID() }, std::move(open)),
      level(std::move(level))
{
}

void ShowProgressLevelChallenge::OnShow()
{
    level->TryDownLoad();
    level->TryMoveFirst();
}

ShowProgressLevelEvents::ShowProgressLevelEvents(EventsAsset::Maps allAssets, engine::Action open)
    : ShowProgressLevelBase({ GameType::Events, EMainType::Free, allAssets.front()->SceneID() }, std::move(open)),
      AllAssets(std::move(allAssets))
{
}

bool ShowProgressLevelEvents::IsAvailable() const
{
    return std::all_of(AllAssets.begin(), AllAssets.end(), [](const auto& level) { return level->IsAvailable(); });
}

float ShowProgressLevelEvents::GetProgress() const
{
    float sum = 0;
    for (const auto& level : AllAssets) {
        sum += level->DownLoadProgress();
    }
    return sum / static_cast<float>(AllAssets.size());
}

void ShowProgressLevelEvents::OnShow()
{
    for (const auto& level : AllAssets) {
        level->TryDownLoad();
        level->TryMoveFirst();
    }
}

ShowProgressLevelWhereIs::ShowProgressLevelWhereIs(std::shared_ptr<WhereIsAssetAndCard> level, engine::Action open)
    : ShowProgressLevelBase({ GameType::WhereIs, EMainType::Free, level->WhereIsAsset->MapId() }, std::move(open)),
      level(std::move(level))
{
}

void ShowProgressLevelWhereIs::OnShow()
{
    level->TryDownLoad();
    level->TryMoveFirst();
}

} // namespace vistoro
