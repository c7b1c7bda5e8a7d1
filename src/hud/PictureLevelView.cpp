#include "hud/PictureLevelView.h"

#include "content/NetworkTools.h"
#include "core/EngineExtensions.h"
#include "core/EventMgr.h"
#include "core/ScreenNamed.h"
#include "core/ViewMgr.h"
#include "data/AllConfigManager.h"
#include "engine/scene/ObjectPool.h"
#include "engine/text/Label.h"
#include "engine/types/Format.h"
#include "engine/types/Type.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/RectTransform.h"
#include "hud/ClickedSuccess.h"
#include "hud/ClickedSuccessLabel.h"
#include "hud/CollectTip.h"
#include "hud/LevelBanner.h"
#include "hud/LevelPauseView.h"
#include "level/LevelAndUIBase.h"
#include "level/LevelEvents.h"
#include "level/LevelManager.h"
#include "level/LevelStatisticsData.h"
#include "level/MapLevelBase.h"
#include "level/ResumableMapLevel.h"
#include "progression/vitality/VitalityCountItem.h"
#include "props/MagnifiersProp.h"
#include "props/PropBar.h"
#include "services/Analytics.h"
#include "store/BannerManager.h"
#include "store/LevelStoreView.h"
#include "widgets/LevelProgressItem.h"
#include "widgets/MoveEffect.h"

#include <algorithm>
#include <memory>

namespace vistoro {

using engine::Object;
using engine::Ref;

namespace {

constexpr double FlightSeconds = 0.618; // of a find, from the picture to the bar

} // namespace

void PictureLevelView::Describe(engine::Type<PictureLevelView>& type)
{
    type.Base<LevelViewBase>();
    type.Field("banner", &PictureLevelView::banner);
    type.Field("treasureItemsBarUI", &PictureLevelView::treasureItemsBarUI);
    type.Field("_levelProgressItem", &PictureLevelView::_levelProgressItem);
    type.Field("_clickedSuccessLabel", &PictureLevelView::_clickedSuccessLabel);
    type.Field("_ClickedSuccessPool", &PictureLevelView::_ClickedSuccessPool);
    type.Field("clickedSuccess", &PictureLevelView::clickedSuccess);
    type.Field("onInitFlyCurveControlPoint", &PictureLevelView::onInitFlyCurveControlPoint);
    type.Field("_mapName", &PictureLevelView::_mapName);
    type.Field("magnifiersProp", &PictureLevelView::magnifiersProp);
    type.Field("collectTip", &PictureLevelView::collectTip);
    type.Field("_moveEffect", &PictureLevelView::_moveEffect);
    type.Operation("OnPause", &PictureLevelView::OnPause);
    type.Operation("OnStore", &PictureLevelView::OnStore);
}

MapLevelBase& PictureLevelView::Map() const
{
    return *Shell()->MapLevelBase();
}

Ref<engine::RectTransform> PictureLevelView::CollectedTransform() const
{
    return engine::RectTransform::Of(Ref<Object>(&banner->GetObject()));
}

Ref<Object> PictureLevelView::MagnifierButton() const
{
    return &magnifiersProp->GetObject();
}

Ref<Object> PictureLevelView::CompassButton() const
{
    return PropBar::GetRadarProp()->Button(PropType::CompassProp);
}

Ref<Object> PictureLevelView::RadarButton() const
{
    return PropBar::GetRadarProp()->Button(PropType::NewRadarProp);
}

void PictureLevelView::OnInitView()
{
    LevelViewBase::OnInitView();
    NetworkTools::EnsureDownloaders();
    magnifiersProp->InitPropPanel();
    _levelProgressItem->InitItem(false);
}

void PictureLevelView::OnShow(const ViewDatas& datas)
{
    LevelViewBase::OnShow(datas);
    EventMgr& events = EventMgr::Instance();
    events.AddListener<GameQuitEvent>({ this, &PictureLevelView::OnGameQuit });

    ShowTitle();
    _moveEffect->ResetPos();
    SetCompletemapText();
    banner->OnceUp({ this, &PictureLevelView::InstanceItems });
    banner->Up();
    BannerManager::Instance()->ShowBanner();
}

bool PictureLevelView::ShowsProgressAt(const engine::Vector2& pixel) const
{
    std::vector<Ref<Object>> panels = _levelProgressItem->GetObject().Children(); // some hang below it
    panels.push_back(&_levelProgressItem->GetObject());
    return std::ranges::any_of(panels, [&](const Ref<Object>& panel) {
        return panel->IsActive() && engine::RectTransform::Of(panel)->ContainsScreenPoint(pixel);
    });
}

void PictureLevelView::ShowTitle()
{
    _mapName->SetText(Title());
}

std::string PictureLevelView::Title() const
{
    return AllConfigManager::NormalAndPremiumConfige()->GetLevelNameText(Map().MapID());
}

// The bar.

void PictureLevelView::ShowBar(const std::vector<std::string>& names)
{
    treasureItemsBarUI->Init(names, { this, &PictureLevelView::OnButtonClick });
    int inSight = treasureItemsBarUI->CanShowItemCount();
    for (const Entry& entry : treasureItemsBarUI->GetItemList()) {
        entry->SetSprite(Map().GetThumbnailSprite(entry->ItemId()));
        entry->SetName(Map().GetItemName(entry->ItemId()));
        if (inSight-- > 0) {
            entry->ShowApproachBezierAnimation(onInitFlyCurveControlPoint->GetTransform().Position());
        }
    }
}

void PictureLevelView::OnButtonClick(const Entry& entry)
{
    collectTip->ShowCollectTip(Map().GetItemName(entry->ItemId()), entry->Root(), HintedAreas(entry->ItemId()));
    treasureItemsBarUI->ToLocation(entry);
}

double PictureLevelView::FlyToEntry(const Entry& entry, const engine::Vector2& from, engine::Action arrived)
{
    const Ref<ClickedSuccess> flight =
        _ClickedSuccessPool->Spawn(clickedSuccess, Ref<Object>(&GetObject()))->GetComponent<ClickedSuccess>();
    const Ref<Object> copy(&flight->GetObject());
    if (!popupsWait) {
        popupsWait = std::make_unique<QueueLock>(QueueTaskScenesType::Normal);
    }
    const auto land = [this, arrived = std::move(arrived)] {
        const std::unique_ptr<QueueLock> held = std::move(popupsWait); // ends last: popups come after the map's end
        if (!IsBannerUp()) {
            _levelProgressItem->ShowScaleAnimation();
        }
        arrived();
    };
    flight->ShowSuccessScale(Map().GetThumbnailSprite(entry->ItemId()), from, { this, land },
        { this, [this, copy] { _ClickedSuccessPool->Despawn(copy); } });

    const auto fly = [this, entry, flight] {
        flight->ShowSuccessBezier(IsBannerUp() && entry
                ? entry->Root()
                : engine::RectTransform::Of(Ref<Object>(&_levelProgressItem->GetObject())));
    };
    const double scrollSeconds = treasureItemsBarUI->ToLocation(entry);
    EngineExtensions::StartDelayed(*this, scrollSeconds, { this, fly });
    return scrollSeconds + FlightSeconds;
}

bool PictureLevelView::IsBannerUp() const
{
    return banner->IsUp();
}

// Feedback.

void PictureLevelView::ShowLabel(const FoundThing& thing)
{
    _clickedSuccessLabel->ShowLabel(thing, Map().GetItemName(thing.name));
    const Ref<VitalityCountItem> vitality = VitalityCountItem::OfLevel();
    if (vitality && thing.isKindItemOver) {
        vitality->OnKindItemOver(thing.position);
    }
}

void PictureLevelView::ShowProgress(int found, int needed)
{
    _levelProgressItem->UpdateFillAmount(needed > 0 ? static_cast<float>(found) / static_cast<float>(needed) : 0);
    _levelProgressItem->UpdateProgress(engine::Format("{0}/{1}", found, needed));
}

void PictureLevelView::UpBanner()
{
    banner->Up();
}

void PictureLevelView::DownBanner()
{
    banner->Down();
}

// Buttons.

void PictureLevelView::SetDisableADButton(bool isInteractable)
{
    magnifiersProp->SetDisablePropButton(isInteractable);
}

/// The key counts as a tap: not while the last find flies, nor on the way to the next quarter.
void PictureLevelView::Back()
{
    if (ViewCanvasGroup()->BlocksInput()) {
        OnPause();
    }
}

void PictureLevelView::OnPause()
{
    ViewMgr::Instance()->ShowView(PauseView());
}

void PictureLevelView::OnStore()
{
    ViewMgr::Instance()->ShowView<LevelStoreView>();
}

const engine::TypeInfo& PictureLevelView::PauseView() const
{
    return engine::TypeOf<LevelPauseView>();
}

bool PictureLevelView::IsOver() const
{
    const auto* level = dynamic_cast<const ResumableMapLevel*>(&Map());
    return level != nullptr && level->IsPassed();
}

void PictureLevelView::OnGameQuit(const GameQuitEvent&)
{
    if (!MayLeave()) {
        return;
    }
    ViewMgr::Instance()->CloseView<LevelPauseView>();
    if (IsOver()) {
        return; // the pause opened with the last find: the finished picture waits behind it, and leads home
    }
    engine::Action leave(this, &PictureLevelView::Leave);
    EventMgr::Instance().Raise(LevelLeaveEvent(leave));
    leave();
}

void PictureLevelView::ReportExit() const
{
    Analytics::LevelEnd(Map().Place(), Analytics::LevelResult::exit, LevelStatisticsData::Current().mapTime,
        Shell()->LevelTimeCount(), Map().revive);
}

void PictureLevelView::Leave()
{
    ReportExit();
    LevelManager::Instance()->UnLoadCurrentLevelAndUi();
    ViewMgr::Instance()->ShowView(ScreenNamed("BackgroundView"));
}

} // namespace vistoro
