#include "home/finished/PassLevelRewardView.h"

#include "core/EngineExtensions.h"
#include "core/MusicManager.h"
#include "core/ViewAttribute.h"
#include "core/ViewMgr.h"
#include "data/AllConfigManager.h"
#include "data/GameConfig.h"
#include "data/PlayerDataMgr.h"
#include "data/ToNextMapConfig.h"
#include "engine/text/Label.h"
#include "engine/types/Type.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/RectTransform.h"
#include "home/BackgroundView.h"
#include "home/finished/CollectPicturesView.h"
#include "home/finished/FinishedPicture.h"
#include "home/finished/PassLevelFlyEffectView.h"
#include "level/LevelManager.h"
#include "level/QueueTaskManager.h"
#include "services/Analytics.h"
#include "store/ADExtension.h"
#include "widgets/CoinBar.h"
#include "widgets/HorizontalBgTextLayout.h"
#include "widgets/MulSliderWidget.h"

namespace vistoro {

namespace {

// Seconds.
constexpr float FrameTime = 0.7f; // until the picture has its frame
constexpr double UntilChestOpens = 0.6;
constexpr double UntilClaim = 0.7; // from then on
constexpr double UntilSlider = 0.4, UntilFilm = 1, UntilPlainClaim = 1; // one after another, in its place
constexpr double CountShownTime = 0.35; // after the claim
constexpr double UntilLeave = 0.2; // after the last coin has landed

constexpr float FilmRoom = 230; // canvas units, for the slider and a second button

} // namespace

void PassLevelRewardView::Describe(engine::Type<PassLevelRewardView>& type)
{
    type.Base<ViewBase>();
    type.Attribute(ViewAttribute("Views/NewView/MainView/PassLevelRewardView"));
    type.Field("picture", &PassLevelRewardView::picture);
    type.Field("coinBar", &PassLevelRewardView::coinBar);
    type.Field("getCoinImage", &PassLevelRewardView::getCoinImage);
    type.Field("imageCoinText", &PassLevelRewardView::imageCoinText);
    type.Field("onlyClaimButton", &PassLevelRewardView::onlyClaimButton);
    type.Field("stage", &PassLevelRewardView::stage);
    type.Field("mulSliderWidget", &PassLevelRewardView::mulSliderWidget);
    type.Field("claimButton", &PassLevelRewardView::claimButton);
    type.Field("claimADButton", &PassLevelRewardView::claimADButton);
    type.Field("noAdCoinText", &PassLevelRewardView::noAdCoinText);
    type.Field("adCoinText", &PassLevelRewardView::adCoinText);
    type.Field("claimHorizontalBgTextLayout", &PassLevelRewardView::claimHorizontalBgTextLayout);
    type.Field("claimADHorizontalBgTextLayout", &PassLevelRewardView::claimADHorizontalBgTextLayout);
    type.Operation("OnClaim", &PassLevelRewardView::OnClaim);
    type.Operation("OnClaimAD", &PassLevelRewardView::OnClaimAD);
}

void PassLevelRewardView::OnShow(const ViewDatas& datas)
{
    thisViewData = datas.Get<PassLevelRewardViewData>(0);
    defCoinCount = GameConfig::GetConfig<ToNextMapConfig>()->pass_level_def_reward_coin_count;
    coinBar->SetCoinText(PlayerDataMgr::Instance().Coin());
    imageCoinText->SetText("+" + std::to_string(defCoinCount));
    noAdCoinText->SetText(std::to_string(defCoinCount));
    if (ADExtension::ServesFilms()) {
        stage->SetOffsets({ 0, FilmRoom }, { 0, 0 });
    }
    picture->Show(thisViewData.mapId);
    FramePicture();
    if (thisViewData.firstTimePass) {
        Analytics::SettlementImp(thisViewData.mapId, Analytics::MapDownloadStep::level_reward);
    }
    StartRoutine(Present());
}

/// It begins where the level has left off: with the whole picture on the whole screen.
void PassLevelRewardView::FramePicture() const
{
    if (!picture->Picture()) {
        return;
    }
    engine::RectTransform& frame = *picture->Frame();
    const engine::Vector3 rest = frame.Position();
    frame.SetLocalScale(engine::Vector3(1, 1, 1) * picture->ScaleToFillScreen());
    frame.SetPosition({ 0, 0, rest.z });
    engine::ScaleTo(frame, 1, FrameTime).SetEase(engine::Ease::InOutCubic);
    engine::MoveWorld(frame, rest, FrameTime).SetEase(engine::Ease::InOutCubic);
}

engine::Task<> PassLevelRewardView::Present()
{
    co_await engine::Seconds(UntilChestOpens);
    MusicManager::Instance()->PlayEffectMusic(ESoundType::ChestOpen);
    if (ADExtension::ServesFilms()) {
        co_await OfferFilm();
    } else {
        co_await engine::Seconds(UntilClaim);
        EngineExtensions::UpdateActive(onlyClaimButton, true);
    }
}

engine::Task<> PassLevelRewardView::OfferFilm()
{
    co_await engine::Seconds(UntilSlider);
    EngineExtensions::UpdateActive(mulSliderWidget, true);
    mulSliderWidget->InitWidget({ this, &PassLevelRewardView::OnMultiplier });
    co_await engine::Seconds(UntilFilm);
    EngineExtensions::UpdateActive(claimADButton, true);
    claimADHorizontalBgTextLayout->ChangePosition();
    co_await engine::Seconds(UntilPlainClaim);
    EngineExtensions::UpdateActive(claimButton, true);
    claimHorizontalBgTextLayout->ChangePosition();
}

void PassLevelRewardView::OnMultiplier(int multiplier)
{
    mul = multiplier;
    adCoinText->SetText(std::to_string(mul * defCoinCount));
}

void PassLevelRewardView::OnClaim()
{
    mulSliderWidget->StopPoint();
    Collect(defCoinCount);
}

/// A film that is left early brings nothing, and both buttons still work.
void PassLevelRewardView::OnClaimAD()
{
    mulSliderWidget->StopPoint();
    ADExtension::ShowADLoadingView("settlement", { this, &PassLevelRewardView::OnFilmSeen });
}

void PassLevelRewardView::OnFilmSeen()
{
    LevelManager::Instance()->ResetADTime();
    Collect(defCoinCount * mul);
}

void PassLevelRewardView::Collect(int coins)
{
    if (std::exchange(isCollected, true)) {
        return;
    }
    PlayerDataMgr& player = PlayerDataMgr::Instance();
    const int before = player.Coin();
    ViewCanvasGroup()->SetInteractable(false);
    player.AddCoin("settlement", coins);

    for (const auto& each : { onlyClaimButton, claimButton, claimADButton, getCoinImage }) {
        EngineExtensions::UpdateActive(each, false);
    }
    EngineExtensions::UpdateActive(mulSliderWidget, false);
    imageCoinText->SetText("+" + std::to_string(coins));
    EngineExtensions::StartDelayed(
        *this, CountShownTime, { this, [this] { EngineExtensions::UpdateActive(imageCoinText, false); } });
    coinBar->ShowAnimation(
        getCoinImage->GetTransform().Position(), before, coins, { this, [this] { StartRoutine(Leave()); } });
}

engine::Task<> PassLevelRewardView::Leave()
{
    co_await engine::Seconds(UntilLeave);
    const std::string& map = thisViewData.mapId;
    CloseSelf();
    const bool isFirstFind = thisViewData.firstTimePass && thisViewData.levelType == ELevelType::Find_It;
    if (isFirstFind && FinishedPicture::IsThere(map)) {
        const CollectPicturesViewData collect { map, AllConfigManager::NormalAndPremiumConfige()->GetLevelNameText(map),
            true, thisViewData.eMainType, thisViewData.levelType };
        ViewMgr::Instance()->ShowView<CollectPicturesView>({ .data = ViewDatas::Of(collect), .isSync = true });
    } else {
        AddCloseAction([map] { FinishedPicture::Release(map); });
        const QueueLock popupsWait(QueueTaskScenesType::MainEffect); // the badge comes first
        ViewMgr::Instance()->ShowView<BackgroundView>({ .isSync = true });
        PassLevelFlyEffectView::Queue(
            PassLevelFlyEffectViewData::Of(map, thisViewData.eMainType, thisViewData.levelType));
    }
}

} // namespace vistoro
