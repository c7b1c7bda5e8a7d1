#include "home/maps/LevelItem.h"

#include "core/CoreEvents.h"
#include "core/CoroutineTools.h"
#include "core/EngineExtensions.h"
#include "core/EventMgr.h"
#include "core/ILUtil.h"
#include "core/MusicManager.h"
#include "core/TipView.h"
#include "core/ViewMgr.h"
#include "data/AdvancedMapRemoteConfig.h"
#include "data/AllConfigManager.h"
#include "data/BeCommonRemoteConfig.h"
#include "data/CoinRemoteConfig.h"
#include "data/GameConfig.h"
#include "data/GameGlobalData.h"
#include "data/MapMainLevelData.h"
#include "data/MatchTreasuresData.h"
#include "data/PlayerDataMgr.h"
#include "data/PropertyHintAnimationConfig.h"
#include "engine/anim/Animator.h"
#include "engine/anim/Tween.h"
#include "engine/render/Texture.h"
#include "engine/text/Label.h"
#include "engine/text/LocalizedLabel.h"
#include "engine/text/Texts.h"
#include "engine/types/Format.h"
#include "engine/types/Type.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/Slider.h"
#include "home/BackgroundView.h"
#include "home/HomeEvents.h"
#include "home/choose/ChooseLevelConfig.h"
#include "home/choose/ChooseLevelView.h"
#include "home/maps/MainHalfPageView.h"
#include "home/maps/MapName.h"
#include "home/notices/ForeshowtMapView.h"
#include "home/premium/AdvancedMapPurchaseView.h"
#include "level/LevelManager.h"
#include "modes/MainLevel.h"
#include "modes/MapEntrances.h"
#include "modes/OpenLevel.h"
#include "services/Analytics.h"
#include "services/TalvoSDKService.h"
#include "widgets/DiffusionEffect.h"
#include "widgets/HalfPageAnimation.h"

#include <algorithm>

namespace vistoro {

namespace {

constexpr float BadgeHeight = -83; // of the badges' row, below its upper edge
constexpr float BadgesWidth = 450;

constexpr engine::Color PremiumText { 0.64f, 0.16f, 0 };

const PlayerData& Player()
{
    return *PlayerDataMgr::Instance().playerData;
}

} // namespace

void LevelItem::Describe(engine::Type<LevelItem>& type)
{
    type.Base<Component>();
    type.Field("_cgItemView", &LevelItem::_cgItemView);
    type.Field("_thumbnailAndName", &LevelItem::_thumbnailAndName);
    type.Field("_comingSoon", &LevelItem::_comingSoon);
    type.Field("_btnLevelItem", &LevelItem::_btnLevelItem);
    type.Field("_rawImgThumbnail", &LevelItem::_rawImgThumbnail);
    type.Field("_txtLevelName", &LevelItem::_txtLevelName);
    type.Field("numberText", &LevelItem::numberText);
    type.Field("_loading", &LevelItem::_loading);
    type.Field("itemFrameImage", &LevelItem::itemFrameImage);
    type.Field("_foreshow", &LevelItem::_foreshow);
    type.Field("foreshowTimeText", &LevelItem::foreshowTimeText);
    type.Field("foreshowButton", &LevelItem::foreshowButton);
    type.Field("_lock", &LevelItem::_lock);
    type.Field("lockButton", &LevelItem::lockButton);
    type.Field("lockAnimator1", &LevelItem::lockAnimator1);
    type.Field("_vip", &LevelItem::_vip);
    type.Field("off", &LevelItem::off);
    type.Field("vipPurchaseButton", &LevelItem::vipPurchaseButton);
    type.Field("offText", &LevelItem::offText);
    type.Field("mainType", &LevelItem::mainType);
    type.Field("mainTypeButton", &LevelItem::mainTypeButton);
    type.Field("mainTypeProgress", &LevelItem::mainTypeProgress);
    type.Field("progressImage", &LevelItem::progressImage);
    type.Field("playText", &LevelItem::playText);
    type.Field("towType", &LevelItem::towType);
    type.Field("main", &LevelItem::main);
    type.Field("match", &LevelItem::match);
    type.Field("coin", &LevelItem::coin);
    type.Field("mainTowTypeProgress", &LevelItem::mainTowTypeProgress);
    type.Field("matchProgress", &LevelItem::matchProgress);
    type.Field("mainPassCount", &LevelItem::mainPassCount);
    type.Field("matchPassCount", &LevelItem::matchPassCount);
    type.Field("diffusionEffect", &LevelItem::diffusionEffect);
    type.Field("animator", &LevelItem::animator);
    type.Field("buttonImage", &LevelItem::buttonImage);
    type.Field("nomButtonSprite", &LevelItem::nomButtonSprite);
    type.Field("vipButtonSprite", &LevelItem::vipButtonSprite);
    type.Field("nomProgressSprite", &LevelItem::nomProgressSprite);
    type.Field("vipProgressSprite", &LevelItem::vipProgressSprite);
}

void LevelItem::OnCreate()
{
    _btnLevelItem->onClick.Add({ this, &LevelItem::OnCard });
    mainTypeButton->onClick.Add({ this, &LevelItem::OnPlay });
    foreshowButton->onClick.Add({ this, &LevelItem::OnForeshow });
    lockButton->onClick.Add({ this, &LevelItem::OnLock });
    vipPurchaseButton->onClick.Add({ this, &LevelItem::OnPurchase });
    EventMgr::Instance().AddListener<FreeLevelItemSelectedChangedEvent>({ this, &LevelItem::OnFreeSelected });
    EventMgr::Instance().AddListener<VipLevelItemSelectedChangedEvent>({ this, &LevelItem::OnVipSelected });
}

// Filling.

void LevelItem::SetItemData(int position, const std::string& map, ::vistoro::EMainType kind)
{
    mapId = map;
    levelIndex = position;
    eMainType = kind;
    _isInit = true;
    mainLevel = MainLevel::GetMainLevel(mapId, eMainType);
    EventMgr::Instance().Raise(CreateLevelItemEvent(mapId, this));
    PreDownload();

    EngineExtensions::Enable(_cgItemView);
    EngineExtensions::Enable(_thumbnailAndName);
    EngineExtensions::Disable(_comingSoon);
    ShowMapName(_txtLevelName, mapId);
    EngineExtensions::UpdateActive(
        numberText->GetObject().Parent(), GameConfig::GetConfig<PropertyHintAnimationConfig>()->show_level_number != 0);
    numberText->SetText(std::to_string(position + 1));

    _rawImgThumbnail->SetTexture(nullptr);
    _loading->SetActive(true);
    for (const auto& group : { _foreshow, _lock, _vip, mainType, towType }) {
        group->SetActive(false);
    }
    itemFrameImage->SetEnabled(false);
    for (const auto& badge : { main, match, coin }) { // an effect may have moved them just now
        engine::KillTweens(badge);
        badge->SetLocalScale({ 1, 1, 1 });
    }
    if (mainLevel) {
        Refresh(); // the picture may take long, or never come
        mainLevel->finditMapAsset->GetThumbnailAsset({ this, &LevelItem::ShowPicture });
    }
}

void LevelItem::SetComingSoon()
{
    _isInit = false;
    EngineExtensions::Enable(_cgItemView);
    EngineExtensions::Disable(_thumbnailAndName);
    EngineExtensions::Enable(_comingSoon);
}

void LevelItem::Hide()
{
    _isInit = false;
    EngineExtensions::Disable(_cgItemView);
}

/// The next map to play and the one after it are ready when the player gets there.
void LevelItem::PreDownload() const
{
    const int ahead = levelIndex - Player().GetMainLevel();
    if (mainLevel && eMainType == EMainType::Free && (ahead == 0 || ahead == 1)) {
        mainLevel->TryDownLoadAssets();
    }
}

void LevelItem::ShowPicture(const engine::Ref<engine::Texture>& texture, const std::string& assetID)
{
    if (!_isInit || !mainLevel || assetID != mainLevel->finditMapAsset->CurrentThumbnailAsset().AssetID()) {
        return; // of a map that was here before
    }
    _rawImgThumbnail->SetTexture(texture);
    _loading->SetActive(false);
}

// What the map is now.

bool LevelItem::IsOwned() const
{
    return eMainType == EMainType::Advanced ? Player().IsMapOwned(mapId) : GameGlobalData::MainFreeMapIsUnlocked(mapId);
}

void LevelItem::Refresh()
{
    const bool isReleased = mainLevel->IsUnLock(), isOpen = isReleased && IsOwned();
    const bool isPassed = isOpen && Player().IsMapPassed(ELevelType::Find_It, mapId);
    _foreshow->SetActive(!isReleased);
    _lock->SetActive(isReleased && !isOpen && eMainType == EMainType::Free);
    _vip->SetActive(isReleased && !isOpen && eMainType == EMainType::Advanced);
    mainType->SetActive(isOpen && !isPassed);
    towType->SetActive(isPassed);

    const engine::Action tick { this, &LevelItem::UpdateForeshow };
    if (isReleased) {
        CoroutineTools::Instance()->RemovePerSecondUpdateFunction(tick);
    } else {
        CoroutineTools::Instance()->AddPerSecondUpdateFunction(tick);
        UpdateForeshow();
    }
    if (_vip->IsActive()) {
        ShowOffer();
    }
    if (isOpen) {
        ShowStyle();
        ShowProgress();
        ShowModes();
        ShowSelection(eMainType == EMainType::Advanced ? PlayerDataMgr::Instance().GetLastSelectedVIPMapId()
                                                       : PlayerDataMgr::Instance().GetLastSelectedFreeMapId());
    } else {
        itemFrameImage->SetEnabled(false);
    }
}

void LevelItem::UpdateForeshow()
{
    const LevelData* level = _isInit && mainLevel ? mainLevel->GetLevelData() : nullptr;
    if (level == nullptr || !_foreshow->IsActive()) {
        CoroutineTools::Instance()->RemovePerSecondUpdateFunction({ this, &LevelItem::UpdateForeshow });
    } else if (level->IsUnLock()) {
        Refresh(); // its time has come
    } else {
        foreshowTimeText->SetText(level->GetTimeString());
    }
}

void LevelItem::ShowOffer()
{
    const MapProductCoin price = GameConfig::GetConfig<AdvancedMapRemoteConfig>()->GetMapProductCoin(mapId);
    const bool isDiscount = price.IsDiscount();
    off->SetActive(isDiscount);
    if (isDiscount) {
        offText->SetText(engine::Format("-{}%", static_cast<int>(price.DiscountRate())));
    }
}

bool LevelItem::IsChoice() const
{
    return eMainType == EMainType::Free
        && GameConfig::GetConfig<ChooseLevelConfig>()->IsLevelItemShowChooseButton(mapId);
}

void LevelItem::ShowStyle()
{
    playText->GetComponent<engine::LocalizedLabel>()->SetKey(IsChoice() ? "choose" : "play");
    const bool isPremium = eMainType == EMainType::Advanced;
    buttonImage->SetSprite(isPremium ? vipButtonSprite : nomButtonSprite);
    playText->SetStyle(isPremium ? "buttonSecondary" : "buttonPrimary");
    if (isPremium) {
        playText->SetColor(PremiumText);
    }
    progressImage->SetSprite(isPremium ? vipProgressSprite : nomProgressSprite);
}

void LevelItem::ShowProgress()
{
    const auto record = MapMainLevelData::Of(mapId);
    const int needed =
        GameConfig::GetConfig<BeCommonRemoteConfig>()->GetPassCount(mapId, eMainType, record->GetAllItemCount());
    const float part =
        std::clamp(static_cast<float>(record->FindAllCount()) / static_cast<float>(std::max(needed, 1)), 0.0f, 1.0f);
    mainTypeProgress->GetObject().SetActive(part > 0); // a new picture has nothing to show
    mainTypeProgress->SetValue(part);
    mainTowTypeProgress->SetFillAmount(part);
    const auto pairs = MatchTreasuresData::Of(mapId);
    matchProgress->SetFillAmount(
        static_cast<float>(pairs->GetAllFindCount()) / static_cast<float>(std::max(pairs->GetAllNeedFindCount(), 1)));
    mainPassCount->SetText(std::to_string(Player().GetMapPassCount(ELevelType::Find_It, mapId)));
    matchPassCount->SetText(std::to_string(Player().GetMapPassCount(ELevelType::Match, mapId)));
}

void LevelItem::ShowModes()
{
    const auto coins = GameConfig::GetConfig<CoinRemoteConfig>();
    ShowBadges(HasMatch(),
        mainLevel->coin != nullptr && Player().MainAvailableCount(mapId) >= coins->findit_pass_count
            && Player().MatchAvailableCount(mapId) >= coins->match_pass_count);
}

bool LevelItem::HasMatch() const
{
    return mainLevel && mainLevel->match;
}

void LevelItem::ShowBadges(bool hasMatch, bool hasCoin)
{
    match->GetObject().SetActive(hasMatch);
    coin->GetObject().SetActive(hasCoin);
    const auto place = [](const engine::Ref<engine::RectTransform>& badge, float x) {
        badge->SetAnchoredPosition({ engine::Texts::IsRightToLeft() ? BadgesWidth - x : x, BadgeHeight });
    };
    if (hasCoin) {
        place(main, 81.66f);
        place(match, 225);
        place(coin, 368.33f);
        diffusionEffect->ShowCoinButtonAnimation();
    } else {
        place(main, hasMatch ? 117.5f : 225);
        place(match, 332);
        diffusionEffect->CloseCoinButtonAnimation();
    }
}

void LevelItem::ShowSelection(const std::string& selectedMapId)
{
    itemFrameImage->SetEnabled(_isInit && selectedMapId == mapId);
}

void LevelItem::OnFreeSelected(const FreeLevelItemSelectedChangedEvent& event)
{
    ShowSelection(event.selectedMapId);
}

void LevelItem::OnVipSelected(const VipLevelItemSelectedChangedEvent& event)
{
    ShowSelection(event.selectedMapId);
}

// Taps.

void LevelItem::Select() const
{
    if (eMainType == EMainType::Advanced) {
        PlayerDataMgr::Instance().SetLastSelectedVIPMapId(mapId);
    } else {
        PlayerDataMgr::Instance().SetLastSelectedFreeMapId(mapId);
    }
}

void LevelItem::OnCard()
{
    if (!mainLevel || !mainLevel->IsUnLock()) {
        return;
    }
    if (!IsOwned()) {
        OnLock();
        return;
    }
    MusicManager::Instance()->PlayEffectMusic(ESoundType::ButtonClick); // not on touch: the finger may only scroll
    Select();
    ShowPage(false);
}

/// What the map offers: a choice of modes, or one of maps. `waitsForTurn`: after the effects
/// and popups that are due.
void LevelItem::ShowPage(bool waitsForTurn) const
{
    const bool isChoice = IsChoice();
    const engine::TypeInfo& type = isChoice ? engine::TypeOf<ChooseLevelView>() : engine::TypeOf<MainHalfPageView>();
    const ViewDatas data = isChoice ? ViewDatas::Of(mapId) : ViewDatas();
    const auto opened = [isChoice, level = mainLevel](const engine::Ref<ViewBase>& view) {
        view->GetComponent<HalfPageAnimation>()->Rise(); // a quick finger taps the card while the sheet still leaves
        if (!isChoice) {
            dynamic_cast<MainHalfPageView&>(*view).SetData(level);
        }
    };
    if (waitsForTurn) {
        LevelPopupView page(type, LevelPopupView::OpenCallBack(opened), data);
        page.isDue = [] { // the player may have gone elsewhere meanwhile
            const auto home = ViewMgr::Instance()->GetView<BackgroundView>();
            return home && home->ThisPage() == EToggleViewType::Home
                && ViewMgr::Instance()->IsInFront(engine::TypeOf<BackgroundView>());
        };
        LevelManager::Instance()->AddPopupViewInQueueTask(
            LevelPopSort::MainHalfPageView, std::move(page), QueueTaskScenesType::MainEffect);
    } else {
        ViewMgr::Instance()->ShowView(type, { .data = data, .opened = opened });
    }
}

void LevelItem::OnPlay()
{
    Select();
    if (IsChoice()) {
        ShowPage(false);
    } else if (mainLevel) {
        Analytics::SelectContent({ GameType::FindIt, eMainType, mapId });
        OpenLevel(FinditEntrance(*mainLevel));
    }
}

void LevelItem::OnLock()
{
    if (eMainType == EMainType::Advanced) {
        OnPurchase();
    } else {
        TipUtil::ShowTip(ILUtil::Translate("main_tip"));
    }
}

void LevelItem::OnForeshow()
{
    ViewMgr::Instance()->ShowView<ForeshowtMapView>(
        { .opened = [level = mainLevel](const engine::Ref<ForeshowtMapView>& view) { view->SetData(level); } });
}

void LevelItem::OnPurchase()
{
    const int neededLevel = GameConfig::GetConfig<AdvancedMapRemoteConfig>()->premium_unlock;
    if (Player().GetPlayerUnlockLevel() < neededLevel) {
        const std::string map = GameGlobalData::Instance().GetViewMapID(EMainType::Free, neededLevel - 1);
        const auto maps = AllConfigManager::NormalConfige();
        TipUtil::ShowTip(map.empty() || !maps // more maps are needed than there are
                ? ILUtil::Translate("home.comingSoon")
                : engine::FormatLoaded(ILUtil::Translate("premium_unlock"), maps->GetLevelNameText(map)));
    } else if (AdvancedMapPurchaseView::IsPending(mapId)) {
        TalvoSDKService::IAPBuyPendingTip();
    } else {
        ViewMgr::Instance()->ShowView<AdvancedMapPurchaseView>(
            { .opened = [map = mapId, level = mainLevel](
                            const engine::Ref<AdvancedMapPurchaseView>& view) { view->SetData(map, level); } });
    }
}

} // namespace vistoro
