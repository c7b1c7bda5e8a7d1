#include "home/BackgroundView.h"

#include "content/NetworkTools.h"
#include "content/ResourceSubstitutionManager.h"
#include "core/CoreEvents.h"
#include "core/CoroutineTools.h"
#include "core/DialogView.h"
#include "core/EventMgr.h"
#include "core/MusicManager.h"
#include "core/ViewAttribute.h"
#include "core/ViewFragment.h"
#include "core/ViewMgr.h"
#include "data/EventsDay.h"
#include "data/GameConfig.h"
#include "data/GameGlobalData.h"
#include "data/InterstitialConfig.h"
#include "data/PlayerDataMgr.h"
#include "data/SimpleRedData.h"
#include "data/WhereIsRemoteConfig.h"
#include "engine/app/App.h"
#include "engine/input/Touches.h"
#include "engine/text/Label.h"
#include "engine/text/Texts.h"
#include "engine/types/Type.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Toggle.h"
#include "home/HomeEvents.h"
#include "home/RestoreProgressManager.h"
#include "home/choose/ChooseLevelView.h"
#include "home/maps/LevelItem.h"
#include "home/notices/NewMapView.h"
#include "home/notices/NoticeManager.h"
#include "home/popups/ChallengePopup.h"
#include "home/popups/NewEventsPopupWindows.h"
#include "home/settings/LikeVistoroPopupView.h"
#include "home/settings/SettingView.h"
#include "hud/LevelPauseView.h"
#include "level/LevelEvents.h"
#include "level/PopupWindowsMgr.h"
#include "progression/cards/WhereIsCollectionView.h"
#include "services/Analytics.h"
#include "services/TalvoSDKService.h"
#include "store/BannerManager.h"
#include "store/GigBagManager.h"
#include "store/StoreDoor.h"
#include "store/SubscriptionConfig.h"
#include "store/SubscriptionRewards.h"
#include "store/SubscriptionView.h"
#include "widgets/CoinLabelView.h"

#include <algorithm>
#include <cmath>

namespace vistoro {

namespace {

constexpr float SlideSeconds = 0.5f;
constexpr float CoinsWait = 1, CoinsRoll = 0.8f; // seconds

struct WayHome {
    bool isFromPass = false;
};

} // namespace

void ToggleView::Describe(engine::Type<ToggleView>& type)
{
    type.Field("ToggleViewType", &ToggleView::ToggleViewType);
    type.Field("Toggle", &ToggleView::Toggle);
    type.Field("ViewFragment", &ToggleView::ViewFragment);
    type.Field("Text", &ToggleView::Text);
    type.Field("Selectable", &ToggleView::Selectable);
}

void BackgroundView::Describe(engine::Type<BackgroundView>& type)
{
    type.Base<ViewBase>();
    type.Attribute(ViewAttribute("Views/BackgroundView", true));
    type.Field("ToggleViews", &BackgroundView::ToggleViews);
    type.Field("_coinLabel", &BackgroundView::_coinLabel);
    type.Field("_topBtnSetting", &BackgroundView::_topBtnSetting);
    type.Field("_topBtnNoAD", &BackgroundView::_topBtnNoAD);
    type.Field("_favorites", &BackgroundView::_favorites);
    type.Field("collectButton", &BackgroundView::collectButton);
    type.Field("collectRedPoint", &BackgroundView::collectRedPoint);
    type.Field("storeRedPoint", &BackgroundView::storeRedPoint);
    type.Field("_redChallenge", &BackgroundView::_redChallenge);
    type.Field("_redEvent", &BackgroundView::_redEvent);
    type.Field("_centerScrollRect", &BackgroundView::_centerScrollRect);
    type.Field("_colorSelect", &BackgroundView::_colorSelect);
    type.Field("_colorNoSelect", &BackgroundView::_colorNoSelect);
    type.Operation("OnCollectButton", &BackgroundView::OnCollectButton);
}

void BackgroundView::OnInitView()
{
    EventMgr::Instance().AddListener<CreateLevelItemEvent>({ this, &BackgroundView::OnCreateLevelItem });
    EventMgr::Instance().AddListener<OnPassFinditModEvent>({ this, &BackgroundView::OnPassFinditMod });
    EventMgr::Instance().AddListener<OnPassMatchModEvent>({ this, &BackgroundView::OnPassMatchMod });
    EventMgr::Instance().AddListener<GameQuitEvent>({ this, &BackgroundView::OnGameQuit });
    EventMgr::Instance().AddListener<OnRestoreSuccess>({ this, &BackgroundView::OnRestored });
    EventMgr::Instance().AddListener<UpdateBannerHeightEvent>({ this, &BackgroundView::OnAdsChanged });
    EventMgr::Instance().AddListener<EventSubscriptionRead>({ this, &BackgroundView::OnSubscriptionRead });
    EventMgr::Instance().AddListener<EventChangeLanguage>({ this, &BackgroundView::OnChangeLanguage });
    screenViewWidth = rect->Size().x;
    _toggleValue = 1 / static_cast<float>(ToggleViews.size() - 1);
    for (const ToggleView& tab : ToggleViews) {
        engine::RectTransform::Of(&tab.ViewFragment->GetObject())->SetWidth(screenViewWidth);
        tab.ViewFragment->OnInitView(this);
        tab.Toggle->onChanged.Add({ this, [this, type = tab.ToggleViewType](bool isOn) {
                                       if (isOn) {
                                           MusicManager::Instance()->PlayEffectMusic(ESoundType::ButtonClick);
                                           ShowFragmentView(type);
                                       }
                                   } });
        tab.ViewFragment->SetCanvasShow(false);
    }
    _coinLabel->InitCoinLabel({ this, &BackgroundView::OnBuyCoins }, true);
    _topBtnSetting->onClick.Add({ this, &BackgroundView::OpenSettings });
    _topBtnNoAD->onClick.Add({ this, &BackgroundView::OfferNoAds });
    engine::Layout::Rebuild(&_centerScrollRect->GetObject());
    _centerScrollRect->SetHorizontalPosition(2 * _toggleValue);
    ShowFragmentView(EToggleViewType::Home);
    EventMgr::Instance().AddListener<ViewChange>({ this, &BackgroundView::OnViewChange });
    CoroutineTools::Instance()->AddPerSecondUpdateFunction({ this, &BackgroundView::ShowNewDay });
    NetworkTools::EnsureDownloaders();
    ResourceSubstitutionManager::Instance().CheckClearResource();
    NoticeManager::Instance().InitData();
    BannerManager::Instance()->ShowBanner();
}

void BackgroundView::OnShow(const ViewDatas&)
{
    shownDay = EventsDay::Today();
    PayForgotten();
    EventMgr::Instance().Raise(OnMainUIOnShowEvent());
    GameGlobalData::Instance().InitEvent(); // perhaps a new day of events has begun
    if (ThisPage() == EToggleViewType::Events) {
        SimpleRedData::SetIsShowEventRed(false); // the player sees it
    }
    for (const ToggleView& tab : ToggleViews) {
        tab.ViewFragment->RefreshView();
    }
    RefreshHeader();
    RefreshRedPoints();
    if (!RestoreProgressManager::Instance()->TryShowProgressView()) {
        OfferPopups();
    }
}

/// The game may be left open here overnight.
void BackgroundView::ShowNewDay()
{
    if (shownDay != EventsDay::Today() && ViewMgr::Instance()->IsInFront(engine::TypeOf<BackgroundView>())) {
        SetComesFromPass(false); // that was yesterday
        OnShow({});
    }
}

void BackgroundView::OnClose()
{
    ViewBase::OnClose();
    SetComesFromPass(false);
    // An invitation may have come up just as a tap opened a level.
    ViewMgr::Instance()->TryCloseView<LikeVistoroPopupView>();
    ViewMgr::Instance()->TryCloseView<ChallengePopup>();
    ViewMgr::Instance()->TryCloseView<NewEventsPopupWindows>();
    ViewMgr::Instance()->TryCloseView<NewMapView>();
}

/// Coins from a game that ended before they were taken. Their number rolls up before the player's eyes.
void BackgroundView::PayForgotten()
{
    _coinLabel->RefreshCountText();
    if (PlayerDataMgr::Instance().playerData->Owed.empty()) {
        return;
    }
    _coinLabel->RemoveListener();
    PlayerDataMgr::Instance().CollectForgotten();
    _coinLabel->UpdateToCurrentNum(CoinsRoll, CoinsWait);
    _coinLabel->AddListener();
}

/// The counter stands above the choice of maps, too. The store doesn't open behind that.
void BackgroundView::OnBuyCoins()
{
    ViewMgr::Instance()->TryCloseView<ChooseTheMapView>();
    if (const auto choice = ViewMgr::Instance()->GetView<ChooseLevelView>()) {
        choice->Back();
    }
    ShowFragmentView(EToggleViewType::Store);
}

void BackgroundView::OpenSettings()
{
    ViewMgr::Instance()->ShowView<SettingView>({ .data = ViewDatas::Of(Analytics::ESettingSource::settings),
        .closed = { this, &BackgroundView::OfferDaily } });
}

void BackgroundView::OfferNoAds()
{
    const auto config = GameConfig::GetConfig<SubscriptionConfig>();
    const engine::Action bought(this, &BackgroundView::RefreshHeader);
    if (!config->is_main_jump_subscription) {
        TalvoSDKService::SetIAPCategory(IAPCategory::home);
        StoreDoor::BuyNoAds(bought);
        return;
    }
    TalvoSDKService::SetIAPCategory(IAPCategory::home_icon);
    SubscriptionOffer::Open("home_icon", config->no_ad_default_select_prod, bought,
        [] { TalvoSDKService::SetIAPCategory(IAPCategory::home); });
}

/// Who has just finished a picture is asked what they think, not who has come to begin one.
void BackgroundView::OfferPopups()
{
    PopupWindowsMgr& popups = *PopupWindowsMgr::Instance();
    const bool wasLevelLeft = std::exchange(isLevelLeft, false); // or nearly: the player may have stayed and passed it
    if (std::exchange(isLevelPassed, false)) {
        popups.TryShowViews({ &engine::TypeOf<LikeVistoroPopupView>() });
    } else if (wasLevelLeft) {
        popups.TryShowViews({ &engine::TypeOf<ChallengePopup>() });
    }
    OfferDaily();
}

/// What each day brings: a subscriber's coins, then the day's events.
void BackgroundView::OfferDaily()
{
    Offer({ &engine::TypeOf<SubscriptionCoinPopupView>(), &engine::TypeOf<SubscriptionMonthReward>(),
        &engine::TypeOf<NewEventsPopupWindows>() });
}

/// Older progress goes first: its coins take the place of today's.
void BackgroundView::Offer(const std::vector<const engine::TypeInfo*>& popups)
{
    if (!RestoreProgressManager::Instance()->TryShowProgressView()) {
        PopupWindowsMgr::Instance()->TryShowViews(popups);
    }
}

/// At a start the store answers when the player is home already.
void BackgroundView::OnSubscriptionRead(const EventSubscriptionRead& event)
{
    RefreshHeader();
    if (event.isSubscribed) {
        OfferDaily();
    }
}

void BackgroundView::Back()
{
    DialogUtil::ShowDialog("exit_level", "game_quit", [] { engine::App::Quit(); });
}

// Tabs.

ToggleView* BackgroundView::Current()
{
    return showToggleView ? &ToggleViews[*showToggleView] : nullptr;
}

EToggleViewType BackgroundView::ThisPage() const
{
    return showToggleView ? ToggleViews[*showToggleView].ToggleViewType : EToggleViewType::Store;
}

void BackgroundView::ShowFragmentView(EToggleViewType type)
{
    const auto found = std::find_if(
        ToggleViews.begin(), ToggleViews.end(), [&](const ToggleView& tab) { return tab.ToggleViewType == type; });
    if (found == ToggleViews.end() || Current() == &*found) {
        return;
    }
    if (const ToggleView* last = Current()) {
        last->ViewFragment->OnClose();
        SetComesFromPass(false);
    }
    showToggleView = static_cast<std::size_t>(found - ToggleViews.begin());
    SlideTo(*showToggleView);
    found->ViewFragment->OnShow();
    if (type == EToggleViewType::Store && storeRedPoint->IsActive()) {
        GigBagManager::Instance().isClickRedPoint = true;
    }
    MarkTab();
    RefreshHeader();
    RefreshRedPoints();
    OfferDaily();
}

void BackgroundView::ReturnTo(const std::string& freeMap)
{
    PlayerDataMgr::Instance().SetLastSelectedFreeMapId(freeMap);
    if (const auto home = ViewMgr::Instance()->GetView<BackgroundView>()) {
        home->ShowFragmentView(EToggleViewType::Home);
    }
}

void BackgroundView::SlideTo(std::size_t tab)
{
    for (const ToggleView& each : ToggleViews) {
        each.ViewFragment->SetCanvasShow(true);
    }
    engine::KillTweens(_centerScrollRect);
    engine::Animate(_centerScrollRect, &engine::ScrollView::HorizontalPosition,
        &engine::ScrollView::SetHorizontalPosition, PlaceOf(tab), SlideSeconds)
        .OnUpdate({ this, &BackgroundView::TakeTouchesWhenNear })
        .OnComplete({ this, &BackgroundView::HideOtherPages });
}

/// Until a page is nearly there, cards that nobody means pass by under the finger. A swipe means no card and may begin
/// earlier.
void BackgroundView::TakeTouchesWhenNear()
{
    constexpr float NearForTaps = 0.08f, NearForSwipes = 0.25f; // of a page's width
    const bool isSwipe = std::ranges::any_of(engine::Touches::All(), &engine::Touch::HasLeft);
    const float way = std::abs(_centerScrollRect->HorizontalPosition() - PlaceOf(*showToggleView)) / _toggleValue;
    _centerScrollRect->GetComponent<engine::CanvasGroup>()->SetInteractable(
        way < (isSwipe ? NearForSwipes : NearForTaps));
}

/// On the strip, from its left end to its right one.
float BackgroundView::PlaceOf(std::size_t tab) const
{
    const float way = static_cast<float>(tab) * _toggleValue;
    return engine::Texts::IsRightToLeft() ? 1 - way : way;
}

/// The pages may now run the other way.
void BackgroundView::OnChangeLanguage(const EventChangeLanguage&)
{
    if (showToggleView) {
        engine::KillTweens(_centerScrollRect);
        _centerScrollRect->SetHorizontalPosition(PlaceOf(*showToggleView));
        TakeTouchesWhenNear();
        HideOtherPages();
    }
}

void BackgroundView::HideOtherPages()
{
    for (const ToggleView& tab : ToggleViews) {
        tab.ViewFragment->SetCanvasShow(&tab == Current());
    }
}

void BackgroundView::MarkTab()
{
    for (const ToggleView& tab : ToggleViews) {
        const bool isCurrent = &tab == Current();
        tab.Text->SetColor(isCurrent ? _colorSelect : _colorNoSelect);
        tab.Selectable->SetInteractable(isCurrent);
        if (isCurrent) {
            tab.Toggle->SetOn(true); // when code has switched
        }
    }
}

bool BackgroundView::ComesFromPass()
{
    return engine::PerRun<WayHome>().isFromPass;
}

void BackgroundView::SetComesFromPass(bool value)
{
    engine::PerRun<WayHome>().isFromPass = value;
}

void BackgroundView::RefreshHeader()
{
    _coinLabel->SetBtnActive(ThisPage() != EToggleViewType::Store);
    _coinLabel->GetObject().SetActive(ThisPage() != EToggleViewType::Challenges);
    const bool isAmongMaps = ThisPage() == EToggleViewType::Home || ThisPage() == EToggleViewType::Advanced;
    _favorites->SetActive(isAmongMaps);
    _topBtnNoAD->GetObject().SetActive(
        !InterstitialConfig::IsRemoveInter() && (isAmongMaps || ThisPage() == EToggleViewType::Challenges));
    collectButton->SetActive(
        ThisPage() == EToggleViewType::Events && GameConfig::GetConfig<WhereIsRemoteConfig>()->WhereIsOpen());
}

void BackgroundView::RefreshRedPoints()
{
    collectRedPoint->SetActive(GameGlobalData::LocalData().CollectRedPoint());
    storeRedPoint->SetActive(GigBagManager::Instance().IsShowBag() && !GigBagManager::Instance().isClickRedPoint);
    _redChallenge->SetActive(SimpleRedData::IsShowChallengeRed());
    _redEvent->SetActive(SimpleRedData::IsShowEventRed());
}

void BackgroundView::OnCollectButton()
{
    GameGlobalData::LocalData().SetCollectRedPoint(false);
    RefreshRedPoints();
    ViewMgr::Instance()->ShowView<WhereIsCollectionView>();
}

void BackgroundView::RefreshView()
{
    for (const EToggleViewType type : { EToggleViewType::Advanced, EToggleViewType::Home, EToggleViewType::Store }) {
        for (const ToggleView& tab : ToggleViews) {
            if (tab.ToggleViewType == type) {
                tab.ViewFragment->RefreshView();
            }
        }
    }
}

void BackgroundView::OnCreateLevelItem(const CreateLevelItemEvent& event)
{
    showLevelItems[event.mapId] = event.LevelItem;
}

engine::Ref<LevelItem> BackgroundView::GetLevelItem(const std::string& mapId) const
{
    const auto found = showLevelItems.find(mapId);
    if (found == showLevelItems.end() || !found->second) {
        return {};
    }
    const engine::Ref<LevelItem>& item = found->second;
    const bool isShown = item->IsInit() && item->MapId() == mapId && item->GetObject().IsActiveInTree();
    return isShown ? item : nullptr;
}

void BackgroundView::OnViewChange(const ViewChange& event)
{
    if (std::exchange(once, true) && event.topShowView == this && showToggleView) {
        Current()->ViewFragment->SetCurrentScreen();
        // These two may have been due while another view lay over this one.
        Offer({ &engine::TypeOf<SubscriptionCoinPopupView>(), &engine::TypeOf<SubscriptionMonthReward>() });
    }
}

} // namespace vistoro
