#include "progression/vitality/VitalityDataView.h"

#include "core/CoreEvents.h"
#include "core/EventMgr.h"
#include "core/ILUtil.h"
#include "core/ViewAttribute.h"
#include "core/ViewMgr.h"
#include "data/GameConfig.h"
#include "data/InterstitialConfig.h"
#include "data/NativeDataManager.h"
#include "data/VitalityRemoteConfig.h"
#include "data/VitalitySystemData.h"
#include "engine/text/Label.h"
#include "engine/text/LocalizedLabel.h"
#include "engine/types/Format.h"
#include "engine/types/Type.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Slider.h"
#include "level/LevelEvents.h"
#include "level/LevelManager.h"
#include "progression/vitality/VitalityFilmButton.h"
#include "progression/vitality/VitalityTipViews.h"
#include "services/Analytics.h"
#include "services/IAPDefine.h"
#include "services/TalvoSDKService.h"
#include "store/NoAdsName.h"
#include "store/StoreDoor.h"

#include <algorithm>

namespace vistoro {

namespace {

constexpr float BarFills = 1, LightMoves = 0.5f; // seconds

std::shared_ptr<VitalityRemoteConfig> Config()
{
    return GameConfig::GetConfig<VitalityRemoteConfig>();
}

float Fullness()
{
    const auto most = static_cast<float>(Config()->vitality_max);
    return most > 0 ? std::min(LevelManager::Instance()->VitalityCount() / most, 1.0f) : 1;
}

} // namespace

void VitalityDataView::Describe(engine::Type<VitalityDataView>& type)
{
    type.Base<ViewBase>();
    type.Attribute(ViewAttribute("Views/Vitality/VitalityDataView"));
    type.Field("slider", &VitalityDataView::slider);
    type.Field("sliderText", &VitalityDataView::sliderText);
    type.Field("texts1", &VitalityDataView::texts1);
    type.Field("canvasGroups", &VitalityDataView::canvasGroups);
    type.Field("p3", &VitalityDataView::p3);
    type.Field("removeADText", &VitalityDataView::removeADText);
    type.Field("film", &VitalityDataView::film);
    type.Operation("OnInfo", &VitalityDataView::OnInfo);
    type.Operation("OnGradeInfo", &VitalityDataView::OnGradeInfo);
    type.Operation("RemoveADButtonClick", &VitalityDataView::RemoveADButtonClick);
    type.Operation("SubscriptionButtonClick", &VitalityDataView::SubscriptionButtonClick);
}

void VitalityDataView::OnInitView()
{
    EventMgr::Instance().AddListener<EventSubscriptionRead>({ this, [this](const auto&) { ShowOffer(); } });
    EventMgr::Instance().AddListener<UpdateBannerHeightEvent>({ this, [this](const auto&) { ShowOffer(); } });
    film->onFilmSeen.Add({ this, &ViewBase::CloseSelf }); // so that the player sees the suns fly
}

void VitalityDataView::OnShow(const ViewDatas& datas)
{
    EventMgr::Instance().AddListener<LevelPopViewCloseEvent>({ this, &VitalityDataView::OnLevelClosed });
    ShowOffer();
    TalvoSDKService::SetIAPCategory(IAPCategory::stamina_info);
    Analytics::IAPImp();
    Refresh();
    if (const int startGrade = datas.Get<int>(0); startGrade > 0) {
        StartRoutine(ShowAnimation(startGrade));
    }
}

void VitalityDataView::OnClose()
{
    ViewBase::OnClose();
    Analytics::IAPClose();
}

void VitalityDataView::Back()
{
    if (!isShowAnimation) {
        CloseSelf();
    }
}

void VitalityDataView::Refresh()
{
    slider->SetValue(Fullness());
    const int count = static_cast<int>(LevelManager::Instance()->VitalityCount());
    sliderText->SetText(engine::Format("{}/{}", count, Config()->vitality_max));
    const std::vector<int>& grades = Config()->VideoGrades();
    for (std::size_t i = 0; i < texts1.size(); ++i) {
        texts1[i]->SetText(engine::Format("+{}", grades[std::min(i, grades.size() - 1)]));
    }
    SetGrade(NativeDataManager::GetNativeData<VitalitySystemData>()->GetWatchVideoGetVitalityGrade());
}

/// Called again when the store answers, and when the ads are bought off.
void VitalityDataView::ShowOffer()
{
    ShowPart(p3, Config()->show_remove_ad_commodity && !InterstitialConfig::IsRemoveInter());
    engine::LocalizedLabel::Write(removeADText, [] {
        return ILUtil::Translate(NoAdsName::Key()) + "\n"
            + TalvoSDKService::GetProductPriceString(IAPDefine::GetRemoveADName());
    });
}

void VitalityDataView::SetGrade(int grade)
{
    for (std::size_t i = 0; i < canvasGroups.size(); ++i) {
        canvasGroups[i]->SetAlpha(i == GroupOf(grade) ? 1 : 0);
    }
}

/// Films beyond the last grade bring as much as that.
std::size_t VitalityDataView::GroupOf(int grade) const
{
    const std::size_t count = std::min(Config()->VideoGrades().size(), canvasGroups.size());
    return static_cast<std::size_t>(std::clamp(grade, 1, static_cast<int>(count)) - 1);
}

engine::Task<> VitalityDataView::ShowAnimation(int startGrade)
{
    isShowAnimation = true;
    ViewCanvasGroup()->SetInteractable(false);
    SetGrade(startGrade);
    slider->SetValue(0);
    const engine::Tween filled = engine::SlideTo(slider, Fullness(), BarFills);
    co_await filled;
    engine::FadeTo(canvasGroups[GroupOf(startGrade)], 0, LightMoves);
    engine::FadeTo(canvasGroups.front(), 1, LightMoves);
    co_await engine::Seconds(LightMoves);
    isShowAnimation = false;
    ViewCanvasGroup()->SetInteractable(true);
}

void VitalityDataView::OnInfo()
{
    ViewMgr::Instance()->ShowView<VitalityInfoTipView>();
}

void VitalityDataView::OnGradeInfo()
{
    ViewMgr::Instance()->ShowView<VitalityGradeTipView>();
}

void VitalityDataView::RemoveADButtonClick()
{
    StoreDoor::BuyNoAds({ this, &ViewBase::CloseSelf });
}

void VitalityDataView::SubscriptionButtonClick()
{
    TalvoSDKService::SetIAPCategory(IAPCategory::stamina_info_subscribe);
    StoreDoor::OpenSubscription("stamina_info", { this, &ViewBase::CloseSelf },
        [] { TalvoSDKService::SetIAPCategory(IAPCategory::stamina_info); });
}

} // namespace vistoro
