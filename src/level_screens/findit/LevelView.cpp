#include "level_screens/findit/LevelView.h"

#include "content/NetworkTools.h"
#include "content/ResourceSubstitutionManager.h"
#include "core/EventMgr.h"
#include "core/GameLog.h"
#include "core/ILUtil.h"
#include "core/MusicManager.h"
#include "core/ScreenNamed.h"
#include "core/TipView.h"
#include "core/ViewAttribute.h"
#include "core/ViewMgr.h"
#include "data/AllConfigManager.h"
#include "data/ComboConfig.h"
#include "data/GameConfig.h"
#include "data/GameGlobalData.h"
#include "data/GuideData.h"
#include "data/NativeDataManager.h"
#include "data/NewRadarConfig.h"
#include "data/PlayerDataMgr.h"
#include "engine/scene/ObjectPool.h"
#include "engine/text/Label.h"
#include "engine/types/Type.h"
#include "engine/ui/RectTransform.h"
#include "level/LevelManager.h"
#include "level/LevelStatisticsData.h"
#include "level/findit/FinditLevelAndUI.h"
#include "level_screens/LevelPauseView.h"
#include "level_screens/findit/ComboViewUI.h"
#include "level_screens/widgets/ClickedSuccess.h"
#include "level_screens/widgets/ClickedSuccessLabel.h"
#include "level_screens/widgets/CollectTip.h"
#include "level_screens/widgets/LevelBanner.h"
#include "props/MagnifiersProp.h"
#include "props/PropBar.h"
#include "widgets/LevelProgressItem.h"
#include "widgets/MoveEffect.h"

#include <algorithm>

namespace vistoro {

using engine::Object;
using engine::Ref;
using Entry = TreasureItemsBarUI::Entry;

namespace {

constexpr double FlightSeconds = 0.618; // of a find, from the picture to the bar
constexpr int SmallestCombo = 3;
constexpr float ComboHeight = -300; // from the middle of the screen, canvas units

} // namespace

void LevelView::Describe(engine::Type<LevelView>& type)
{
    type.Base<LevelViewBase>();
    type.Attribute(ViewAttribute("Views/LevelView"));
    type.Field("banner", &LevelView::banner);
    type.Field("treasureItemsBarUI", &LevelView::treasureItemsBarUI);
    type.Field("_levelProgressItem", &LevelView::_levelProgressItem);
    type.Field("_clickedSuccessLabel", &LevelView::_clickedSuccessLabel);
    type.Field("_ClickedSuccessPool", &LevelView::_ClickedSuccessPool);
    type.Field("clickedSuccess", &LevelView::clickedSuccess);
    type.Field("comboViewUI", &LevelView::comboViewUI);
    type.Field("onInitFlyCurveControlPoint", &LevelView::onInitFlyCurveControlPoint);
    type.Field("_mapName", &LevelView::_mapName);
    type.Field("magnifiersProp", &LevelView::magnifiersProp);
    type.Field("collectTip", &LevelView::collectTip);
    type.Field("_moveEffect", &LevelView::_moveEffect);
    type.Operation("OnPause", &LevelView::OnPause);
    type.Operation("OnStore", &LevelView::OnStore);
    type.Operation("OnMagnifiersBtnClick", &LevelView::OnMagnifiersBtnClick);
}

MapLevelFindIt& LevelView::Level() const
{
    return *dynamic_cast<FinditLevelAndUI&>(*Shell()).MapLevel();
}

Ref<engine::RectTransform> LevelView::CollectedTransform() const
{
    return engine::RectTransform::Of(Ref<Object>(&banner->GetObject()));
}

Ref<Object> LevelView::MagnifierButton() const
{
    return &magnifiersProp->GetObject();
}

Ref<Object> LevelView::CompassButton() const
{
    return PropBar::GetRadarProp()->Button(PropType::CompassProp);
}

void LevelView::OnInitView()
{
    LevelViewBase::OnInitView();
    NetworkTools::EnsureDownloaders();
    magnifiersProp->InitPropPanel();
    _levelProgressItem->InitItem(false);
}

void LevelView::OnShow(const ViewDatas& datas)
{
    LevelViewBase::OnShow(datas);
    EventMgr& events = EventMgr::Instance();
    events.AddListener<ComboEventFindItem>({ this, &LevelView::OnCombo });
    events.AddListener<ComboEventFindItemFail>({ this, &LevelView::OnComboFail });
    events.AddListener<GameQuitEvent>({ this, &LevelView::OnGameQuit });
    events.AddListener<OnUnlockStageEvent>({ this, &LevelView::OnUnlockStage });

    const std::string& map = Level().MapID();
    if (const Ref<MapPictureAsset> picture = ResourceSubstitutionManager::Instance().GetMapPictureAsset(map)) {
        picture->TryDownLoadAssets(true); // the end of the level shows it
    }
    _mapName->SetText(AllConfigManager::NormalAndPremiumConfige()->GetLevelNameText(map));
    _moveEffect->ResetPos();
    SetCompletemapText();
    banner->OnceUp({ this, &LevelView::InstanceItems });
    banner->Up();

    if (!GameConfig::GetConfig<NewRadarConfig>()->open_magnifiers_guide
        || NativeDataManager::GetNativeData<GuideData>()->GetIsGlassGuide()) {
        events.Raise(PropBarShowPropTypeEvent(PropType::MagnifiersProp, false));
        LevelManager::Instance()->TryStartPropertyHintTime();
    }
    if (!GameGlobalData::LocalData().HavePassedNoviceGuidance()) {
        SetViewClickable(false);
        ViewMgr::Instance()->ShowView(
            ScreenNamed("NewUserGuideView"), { .closed = { this, [this] { SetViewClickable(true); } } });
    }
}

void LevelView::OnClose()
{
    LevelViewBase::OnClose();
    EventMgr& events = EventMgr::Instance();
    events.RemoveListener<ComboEventFindItem>({ this, &LevelView::OnCombo });
    events.RemoveListener<ComboEventFindItemFail>({ this, &LevelView::OnComboFail });
    events.RemoveListener<GameQuitEvent>({ this, &LevelView::OnGameQuit });
    events.RemoveListener<OnUnlockStageEvent>({ this, &LevelView::OnUnlockStage });
}

// The bar.

int LevelView::Missing(const std::string& name) const
{
    const int* all = Level().CurrentLevelData().findItemAndCount.Find(name);
    const auto found = Level().CurrentUserData().FindItemAndCount();
    const auto count = found.find(name);
    return (all ? *all : 0) - (count != found.end() ? count->second : 0);
}

void LevelView::InstanceItems()
{
    for (const auto& [name, count] : Level().CurrentLevelData().findItemAndCount) {
        SortIn(name);
    }
    std::vector<std::string> order;
    for (const auto& names : byArea) {
        order.insert(order.end(), names.begin(), names.end());
    }
    order.insert(order.end(), completeList.begin(), completeList.end());
    treasureItemsBarUI->Init(order, { this, &LevelView::OnButtonClick });

    int inSight = treasureItemsBarUI->CanShowItemCount();
    for (const Entry& entry : treasureItemsBarUI->GetItemList()) {
        entry->SetSprite(Level().GetCurrentLevelThumbnailSprite(entry->ItemId()));
        SetEntryLook(entry);
        if (inSight-- > 0) {
            entry->ShowApproachBezierAnimation(onInitFlyCurveControlPoint->GetTransform().Position());
        }
    }
}

void LevelView::SetEntryLook(const Entry& entry)
{
    entry->SetLook({ Missing(entry->ItemId()), Level().GetItemInUnlockAreaExist(entry->ItemId()) });
}

/// Complete kinds come last; the others stand with the first quarter that still holds one.
void LevelView::SortIn(const std::string& name)
{
    const std::vector<int> areas = Level().GetItemExistAreas(name);
    std::vector<std::string>& home =
        Missing(name) <= 0 || areas.empty() ? completeList : byArea[static_cast<std::size_t>(areas.front() - 1)];
    if (std::find(home.begin(), home.end(), name) != home.end()) {
        return;
    }
    for (auto& names : byArea) {
        std::erase(names, name);
    }
    home.push_back(name);
}

std::string LevelView::Follower(const std::string& name) const
{
    std::vector<std::string> order;
    for (const auto& names : byArea) {
        order.insert(order.end(), names.begin(), names.end());
    }
    order.insert(order.end(), completeList.begin(), completeList.end());
    const auto place = std::find(order.begin(), order.end(), name);
    return place == order.end() || place + 1 == order.end() ? std::string() : *(place + 1);
}

void LevelView::RefreshItems(
    const std::string& name, const engine::Vector2& clickPos, engine::Action success, bool)
{
    const Entry entry = treasureItemsBarUI->GetTreasureItemsUI(name);
    if (!entry) {
        success(); // the bar is not built yet
        return;
    }
    const Ref<ClickedSuccess> flight =
        _ClickedSuccessPool->Spawn(clickedSuccess, Ref<Object>(&GetObject()))->GetComponent<ClickedSuccess>();
    const Ref<Object> copy(&flight->GetObject());
    flight->ShowSuccessScale(Level().GetCurrentLevelThumbnailSprite(name), clickPos,
        [success = std::move(success)] {
            MusicManager::Instance()->PlayEffectMusic(ESoundType::TreasureCollect);
            success();
        },
        { this, [this, copy] { _ClickedSuccessPool->Despawn(copy); } });

    const double scrollSeconds = treasureItemsBarUI->ToLocation(name, { this, [this, entry, flight] {
        const engine::Transform& goal = banner->IsUp() && entry ? entry->GetTransform() : _levelProgressItem->GetTransform();
        flight->ShowSuccessBezier(goal.Position().XY());
    } });
    StartRoutine(SettleEntry(name, scrollSeconds + FlightSeconds));
}

/// When the find lands its entry changes, bounces, and goes where it belongs now.
engine::Task<> LevelView::SettleEntry(std::string name, double delay)
{
    co_await engine::Seconds(delay);
    const Entry entry = treasureItemsBarUI->GetTreasureItemsUI(name);
    if (Level().IsPassed()) {
        entry->SetLook({}); // the record has begun anew
        entry->DoScaleAnimation();
        co_return;
    }
    SetEntryLook(entry);
    const float bounce = entry->DoScaleAnimation();
    co_await engine::Seconds(bounce);

    const bool isReachable = Missing(name) > 0 && Level().GetItemInUnlockAreaExist(name);
    if (!isReachable && !entry->IsMoveAnimation) {
        SortIn(name);
        treasureItemsBarUI->MoveEntry(entry, treasureItemsBarUI->GetTreasureItemsUI(Follower(name)));
    }
}

void LevelView::OnUnlockStage(const OnUnlockStageEvent&)
{
    for (const Entry& entry : treasureItemsBarUI->GetItemList()) {
        SetEntryLook(entry);
    }
}

void LevelView::OnButtonClick(const Entry& entry)
{
    collectTip->ShowCollectTip(Level().GetItemName(entry->ItemId()), entry->Root());
    treasureItemsBarUI->ToLocation(entry->ItemId());
}

// Feedback.

void LevelView::ShowLabel(const FoundThing& thing)
{
    _clickedSuccessLabel->ShowLabel(thing, Level().GetItemName(thing.name));
}

void LevelView::SetCompletemapText()
{
    const int needed =
        Level().HasPassed() ? Level().GetPassLevelNeedFindCount() : Level().GetUnlockAreaItemCount();
    const int found = Level().TreasureFindCount();
    _levelProgressItem->UpdateFillAmount(needed > 0 ? static_cast<float>(found) / static_cast<float>(needed) : 0);
    _levelProgressItem->UpdateProgress(engine::Format("{0}/{1}", found, needed));
}

void LevelView::OnCombo(const ComboEventFindItem&)
{
    if (!GameConfig::GetConfig<ComboConfig>()->open_function || ++comboCount < SmallestCombo) {
        return;
    }
    const Ref<Object> popup = engine::Instantiate(comboViewUI, Ref<Object>(&GetObject()));
    engine::RectTransform::Of(popup)->SetAnchoredPosition({ 0, ComboHeight });
    popup->GetComponent<ComboViewUI>()->Show(comboCount);
}

void LevelView::UpBanner()
{
    banner->Up();
}

void LevelView::DownBanner()
{
    banner->Down();
}

// Buttons.

void LevelView::SetDisableADButton(bool isInteractable)
{
    magnifiersProp->SetDisablePropButton(isInteractable);
}

void LevelView::OnMagnifiersBtnClick()
{
    EventMgr::Instance().Raise(PropertyHintRest());
    const bool hasNone = magnifiersProp->CheckPropCount();
    Analytics::LevelHintClk(
        Level().Place(), hasNone ? Analytics::ELevelItemType::popup : Analytics::ELevelItemType::use);
    if (hasNone) {
        OnStore();
    } else if (Level().MagnifierFindItem()) {
        PlayerDataMgr::Instance().CostMagnifier(1);
    }
    magnifiersProp->RefreshPropPanel();
}

bool LevelView::MagnifyingGlassGuide()
{
    return Level().MagnifierFindItem();
}

void LevelView::OnLevelCollectMagnifiers(const EventLevelCollectMagnifiers&)
{
    magnifiersProp->RefreshPropPanel();
}

void LevelView::OnStore()
{
    TipUtil::ShowTip(ILUtil::Translate("home.store.empty"));
}

void LevelView::OnPause()
{
    ViewMgr::Instance()->ShowView<LevelPauseView>();
}

void LevelView::OnGameQuit(const GameQuitEvent&)
{
    if (!GameGlobalData::LocalData().HavePassedNoviceGuidance()) {
        GameLog::LogWarning("新手引导中，不能退出关卡");
        return;
    }
    Leave();
}

void LevelView::Leave()
{
    const MapLevelFindIt& level = Level();
    Analytics::LevelEnd(level.Place(), 0, 0, false, LevelStatisticsData::Current().mapTime,
        dynamic_cast<FinditLevelAndUI&>(*Shell()).LevelTimeCount(), level.revive);
    LevelManager::Instance()->UnLoadCurrentLevelAndUi();
    ViewMgr::Instance()->CloseView<LevelPauseView>();
    ViewMgr::Instance()->ShowView(ScreenNamed("BackgroundView"));
}

} // namespace vistoro
