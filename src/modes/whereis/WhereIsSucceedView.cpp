#include "modes/whereis/WhereIsSucceedView.h"

#include "content/WhereIsAssetAndCard.h"
#include "core/ILUtil.h"
#include "core/MusicManager.h"
#include "core/ScreenNamed.h"
#include "core/ViewAttribute.h"
#include "core/ViewMgr.h"
#include "data/FireStorePlayerData.h"
#include "data/GameConfig.h"
#include "data/NativeDataManager.h"
#include "data/WhereIsItemViewData.h"
#include "data/WhereIsRemoteConfig.h"
#include "engine/async/Task.h"
#include "engine/text/Label.h"
#include "engine/types/Type.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "hud/LevelEndBackView.h"
#include "level/LevelManager.h"
#include "level/LevelStatisticsData.h"
#include "modes/OpenLevel.h"
#include "modes/whereis/WhereIsEntrance.h"
#include "progression/cards/CollectionSchedule.h"
#include "progression/cards/WonCard.h"
#include "services/Analytics.h"
#include "store/ADExtension.h"

namespace vistoro {

namespace {

// Seconds.
constexpr double GrowDelay = 0.8; // until the progress grows: the person has the stage first
constexpr double WaveBeat = 0.2, WaveRest = 0.9;

constexpr std::size_t WavesAtOnce = 8;

} // namespace

void WhereIsSucceedView::Describe(engine::Type<WhereIsSucceedView>& type)
{
    type.Base<ViewBase>();
    type.Attribute(ViewAttribute("Views/WhereIsSucceedView"));
    type.Field("buttons", &WhereIsSucceedView::buttons);
    type.Field("hint", &WhereIsSucceedView::hint);
    type.Field("schedule", &WhereIsSucceedView::schedule);
    type.Field("wonCard", &WhereIsSucceedView::wonCard);
    type.Field("person", &WhereIsSucceedView::person);
    type.Operation("OnContinue", &WhereIsSucceedView::OnContinue);
    type.Operation("OnLeave", &WhereIsSucceedView::OnLeave);
}

void WhereIsSucceedView::OnShow(const ViewDatas& datas)
{
    ViewBase::OnShow(datas);
    MusicManager::Instance()->PlayEffectMusic(ESoundType::Success);
    const double time = LevelStatisticsData::Current().mapTime;
    Analytics::LevelEnd(LevelManager::Instance()->CurrentPlace(), Analytics::LevelResult::success, time, time, 0);

    isAdDue = LevelManager::Instance()->ADTime() > GameConfig::GetConfig<WhereIsRemoteConfig>()->i_ad_time;

    const auto season = NativeDataManager::GetNativeData<WhereIsItemViewData>();
    schedule->Show();
    const std::string won = season->CountPass();
    const bool isAhead = season->GetCollectionProgress() < season->GetAllCardPassCount();
    hint->SetText(!won.empty() ? ILUtil::Translate("tobble_card") : isAhead ? ILUtil::Translate("tobble_season") : "");
    if (!won.empty()) {
        FireStorePlayerData::UploadAllPlayerData();
    }
    schedule->HoldBack(won);
    StartRoutine(GrowProgress(won));
    StartRoutine(Wave(datas.Get<std::vector<engine::Ref<engine::Sprite>>>(0)));

    whereIsAssetAndCard = WhereIsAssetAndCard::GetRandomWhereIsAssetAndCard();
    if (whereIsAssetAndCard) {
        whereIsAssetAndCard->TryDownLoad();
    }
    // The next level can only open when this one has gone.
    buttons->SetActive(false);
    LevelManager::Instance()->UnLoadCurrentLevelAndUi({ this, [this] { StartRoutine(ShowButtons()); } });
}

/// Whoever has won a card sees it before they go on.
engine::Task<> WhereIsSucceedView::ShowButtons()
{
    const engine::Until isCardInPlace([this] { return !schedule->HeldBack(); });
    co_await isCardInPlace;
    buttons->SetActive(true);
}

engine::Task<> WhereIsSucceedView::GrowProgress(std::string wonCardName)
{
    co_await engine::Seconds(GrowDelay);
    const engine::Tween growth = schedule->AnimationShow();
    co_await growth;
    if (const auto card = schedule->HeldBack()) {
        co_await wonCard->Present(wonCardName, card);
    }
    schedule->Settle();
}

engine::Task<> WhereIsSucceedView::Wave(std::vector<engine::Ref<engine::Sprite>> pictures)
{
    for (std::size_t i = 0;; ++i) {
        person->SetSprite(pictures[i % pictures.size()]);
        co_await engine::Seconds(i % WavesAtOnce == 0 ? WaveRest : WaveBeat);
    }
}

void WhereIsSucceedView::GoOn(const engine::Action& next)
{
    if (std::exchange(isAdDue, false)) {
        ADExtension::ShowInterstitialBefore(next);
    } else {
        next();
    }
}

void WhereIsSucceedView::OnContinue()
{
    GoOn({ this, whereIsAssetAndCard ? &WhereIsSucceedView::OpenNext : &WhereIsSucceedView::Leave });
}

void WhereIsSucceedView::OpenNext()
{
    Analytics::NewPictureUnlockImp(NextPlace(), true);
    const engine::Action close(this, &WhereIsSucceedView::CloseSelf);
    OpenLevel(WhereIsEntrance(whereIsAssetAndCard),
        { .opening = { this,
              [this] { ViewCanvasGroup()->SetInteractable(false); } }, // it stays until the curtain opens
            .opened = close,
            .failed = close });
}

LevelPlace WhereIsSucceedView::NextPlace() const
{
    return { GameType::WhereIs, EMainType::Free,
        whereIsAssetAndCard ? whereIsAssetAndCard->WhereIsAsset->MapId() : std::string() };
}

void WhereIsSucceedView::OnLeave()
{
    if (buttons->IsActive()) {
        GoOn({ this, &WhereIsSucceedView::Leave });
    }
}

/// The quick way out: without an ad.
void WhereIsSucceedView::Back()
{
    if (buttons->IsActive()) {
        GoHome();
    }
}

void WhereIsSucceedView::Leave()
{
    Analytics::NewPictureHomeClk(NextPlace());
    GoHome();
}

void WhereIsSucceedView::GoHome()
{
    ViewMgr::Instance()->ShowView(ScreenNamed("BackgroundView"));
    CloseSelf();
}

void WhereIsSucceedView::OnClose()
{
    ViewBase::OnClose();
    ViewMgr::Instance()->CloseView<LevelEndBackView>();
}

} // namespace vistoro
