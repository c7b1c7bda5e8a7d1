#include "home/finished/PassLevelRewardView.h"

#include "core/EngineExtensions.h"
#include "core/MusicManager.h"
#include "core/ViewAttribute.h"
#include "core/ViewMgr.h"
#include "data/AllConfigManager.h"
#include "data/PlayerDataMgr.h"
#include "engine/text/Label.h"
#include "engine/types/Type.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/RectTransform.h"
#include "home/BackgroundView.h"
#include "home/finished/CollectPicturesView.h"
#include "home/finished/FinishedPicture.h"
#include "home/finished/PassLevelFlyEffectView.h"
#include "level/QueueTaskManager.h"
#include "services/Analytics.h"
#include "store/ADExtension.h"
#include "store/CoinClaim.h"
#include "widgets/CoinBar.h"

namespace vistoro {

namespace {

// Seconds.
constexpr float FrameTime = 0.7f; // until the picture has its frame
constexpr float ThumbnailFade = 0.25f;
constexpr double UntilChestOpens = 0.6;
constexpr double UntilClaim = 0.7; // from then on
constexpr double PictureStays = 2; // when it brings no coins
constexpr double CountShownTime = 0.35; // after the claim
constexpr double UntilLeave = 0.2; // after the last coin has landed
constexpr double UntilCovered = 0.7; // by the screen that takes the picture over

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
    type.Field("stage", &PassLevelRewardView::stage);
    type.Field("owl", &PassLevelRewardView::owl);
    type.Field("claimButtons", &PassLevelRewardView::claimButtons);
}

void PassLevelRewardView::OnShow(const ViewDatas& datas)
{
    thisViewData = datas.Get<PassLevelRewardViewData>(0);
    BackgroundView::SetComesFromPass(true);
    defCoinCount = PlayerDataMgr::Instance().Owed(PlayerDataMgr::Settlement);
    coinBar->SetCoinText(PlayerDataMgr::Instance().Coin());
    imageCoinText->SetText("+" + std::to_string(defCoinCount));
    imageCoinText->GetObject().Parent()->SetActive(defCoinCount > 0); // the whole chest
    if (ADExtension::ServesFilms()) {
        stage->SetOffsets({ 0, FilmRoom }, { 0, 0 });
        const engine::Vector2 rest = owl->AnchoredPosition();
        owl->SetAnchoredPosition(rest - engine::Vector2 { 0, FilmRoom });
        engine::MoveAnchored(owl, rest, FrameTime).SetEase(engine::Ease::InOutCubic);
    }
    picture->Show(thisViewData.mapId);
    FramePicture();
    if (thisViewData.firstTimePass) {
        Analytics::SettlementImp(thisViewData.mapId, Analytics::MapDownloadStep::level_reward);
    }
    noBanner.emplace();
    StartRoutine(Present());
}

/// It begins where the level has left off: with the whole picture on the whole screen.
void PassLevelRewardView::FramePicture() const
{
    if (!picture->Picture()) {
        return;
    }
    engine::RectTransform& frame = *picture->Frame();
    const engine::Vector2 rest = frame.AnchoredPosition(); // holds when the window changes its shape
    frame.SetLocalScale(engine::Vector3(1, 1, 1) * picture->ScaleToFillScreen());
    frame.SetPosition({ 0, 0, frame.Position().z });
    engine::ScaleTo(frame, 1, FrameTime).SetEase(engine::Ease::InOutCubic);
    engine::MoveAnchored(frame, rest, FrameTime).SetEase(engine::Ease::InOutCubic);
    if (!FinishedPicture::IsThere(thisViewData.mapId)) { // the thumbnail shows another piece than the level does
        const auto group = EngineExtensions::GetOrAddComponent<engine::CanvasGroup>(&frame.GetObject());
        group->SetAlpha(0);
        engine::FadeTo(group, 1, ThumbnailFade);
    }
}

engine::Task<> PassLevelRewardView::Present()
{
    co_await engine::Seconds(UntilChestOpens);
    if (defCoinCount == 0) {
        co_await engine::Seconds(PictureStays);
        ViewCanvasGroup()->SetInteractable(false);
        StartRoutine(Leave());
        co_return;
    }
    MusicManager::Instance()->PlayEffectMusic(ESoundType::ChestOpen);
    if (!ADExtension::ServesFilms()) { // with films, the buttons have waits of their own
        co_await engine::Seconds(UntilClaim);
    }
    claimButtons->Offer(defCoinCount, PlayerDataMgr::Settlement, { this, &PassLevelRewardView::Collect });
}

void PassLevelRewardView::Collect(int coins)
{
    PlayerDataMgr& player = PlayerDataMgr::Instance();
    const int before = player.Coin();
    ViewCanvasGroup()->SetInteractable(false);
    player.CollectOwed(PlayerDataMgr::Settlement, coins);

    EngineExtensions::UpdateActive(getCoinImage, false);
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
    const bool isFindIt = thisViewData.levelType == ELevelType::Find_It;
    if (isFindIt && thisViewData.firstTimePass && FinishedPicture::IsThere(map)) {
        const CollectPicturesViewData collect { map, AllConfigManager::NormalAndPremiumConfige()->GetLevelNameText(map),
            true, thisViewData.eMainType, thisViewData.levelType, picture->FramePlace(), thisViewData.nextMapID };
        ViewMgr::Instance()->ShowView<CollectPicturesView>({ .data = ViewDatas::Of(collect), .isSync = true });
        co_await engine::Seconds(UntilCovered);
        CloseSelf();
    } else {
        Analytics::NewPictureUnlockImp(
            { isFindIt ? GameType::FindIt : GameType::Match, thisViewData.eMainType, thisViewData.nextMapID }, true);
        CloseSelf();
        AddCloseAction([map] { FinishedPicture::Release(map); });
        const QueueLock popupsWait(QueueTaskScenesType::MainEffect); // the badge comes first
        ViewMgr::Instance()->ShowView<BackgroundView>({ .isSync = true });
        const auto pass = PassLevelFlyEffectViewData::Of(map, thisViewData.eMainType, thisViewData.levelType);
        PassLevelFlyEffectView::ScrollToCard(pass);
        PassLevelFlyEffectView::Queue(pass);
    }
}

} // namespace vistoro
