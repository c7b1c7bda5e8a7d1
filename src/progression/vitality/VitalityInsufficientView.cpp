#include "progression/vitality/VitalityInsufficientView.h"

#include "core/EventMgr.h"
#include "core/ILUtil.h"
#include "core/TipView.h"
#include "core/ViewAttribute.h"
#include "data/GameConfig.h"
#include "data/NativeDataManager.h"
#include "data/VitalityRemoteConfig.h"
#include "data/VitalitySystemData.h"
#include "engine/text/Label.h"
#include "engine/types/Format.h"
#include "engine/types/Type.h"
#include "level/LevelEvents.h"
#include "level/LevelManager.h"
#include "progression/vitality/VitalityFilmButton.h"
#include "progression/vitality/VitalityRefill.h"
#include "services/Analytics.h"
#include "store/ADExtension.h"
#include "widgets/HorizontalBgTextLayout.h"

namespace vistoro {

namespace {

std::shared_ptr<VitalityRemoteConfig> Config()
{
    return GameConfig::GetConfig<VitalityRemoteConfig>();
}

std::shared_ptr<VitalitySystemData> Vitality()
{
    return NativeDataManager::GetNativeData<VitalitySystemData>();
}

} // namespace

void VitalityInsufficientView::Describe(engine::Type<VitalityInsufficientView>& type)
{
    type.Base<ViewBase>();
    type.Attribute(ViewAttribute("Views/Vitality/VitalityInsufficientView"));
    type.Field("planA", &VitalityInsufficientView::planA);
    type.Field("fast_planB", &VitalityInsufficientView::fast_planB);
    type.Field("last_planB", &VitalityInsufficientView::last_planB);
    type.Field("insertAddVitalityText", &VitalityInsufficientView::insertAddVitalityText);
    type.Field("insertRow", &VitalityInsufficientView::insertRow);
    type.Field("film", &VitalityInsufficientView::film);
    type.Operation("OnClickResetButton", &VitalityInsufficientView::OnClickResetButton);
    type.Operation("OnClickInsertButton", &VitalityInsufficientView::OnClickInsertButton);
}

std::string VitalityInsufficientView::ClassName() const
{
    return Config()->interstitial_ad_tips ? "IadAnimeView" : "IadPopView";
}

std::string VitalityInsufficientView::ViewName() const
{
    return Config()->interstitial_ad_tips ? "iad_anime" : "iad_pop";
}

void VitalityInsufficientView::OnInitView()
{
    film->onFilmSeen.Add({ this, &VitalityInsufficientView::OnFilmSeen });
}

void VitalityInsufficientView::OnShow(const ViewDatas&)
{
    EventMgr::Instance().AddListener<LevelPopViewCloseEvent>({ this, &VitalityInsufficientView::OnLevelClosed });
    isFirst = !Vitality()->isDisplayedVitalityItem;
    const bool isAnnounced = Config()->interstitial_ad_tips;
    planA->SetActive(isAnnounced);
    fast_planB->SetActive(!isAnnounced && isFirst);
    last_planB->SetActive(!isAnnounced && !isFirst);
    insertAddVitalityText->SetText(engine::Format("+{}", Config()->vitality_max));
    insertRow->ChangePosition();
    Analytics::IadPopImp(LevelManager::Instance()->CurrentPlace());
    if (isAnnounced) {
        StartRoutine(Announce());
    }
}

void VitalityInsufficientView::OnClose()
{
    Analytics::IadPopClk(isIads);
    Vitality()->MarkAsDisplayed();
}

engine::Task<> VitalityInsufficientView::Announce()
{
    co_await engine::Seconds(Config()->loading_time / 1000.0);
    if (isFirst) {
        OnClickResetButton();
    } else {
        TryShowInterstitial([] { VitalityRefill::OnInterstitialSeen(Config()->insert_vitality_count, 1); });
    }
}

void VitalityInsufficientView::OnClickResetButton()
{
    TryShowInterstitial(&VitalityRefill::OnFirstInterstitialSeen);
}

void VitalityInsufficientView::OnClickInsertButton()
{
    const int grade = Vitality()->GetWatchVideoGetVitalityGrade();
    TryShowInterstitial([grade] { VitalityRefill::OnInterstitialSeen(Config()->vitality_max, grade); });
}

void VitalityInsufficientView::TryShowInterstitial(engine::Action seen)
{
    const auto over = [self = engine::Ref<VitalityInsufficientView>(this), seen = std::move(seen)] {
        seen();
        if (self) {
            self->isIads = true;
            self->CloseSelf();
        }
    };
    if (ADExtension::TryShowInterstitialViewAD(over)) {
        Vitality()->ReSetWatchVideoCount(); // an ad ends the row of films
    } else {
        TipUtil::ShowTip(ILUtil::Translate("film.none"));
        CloseSelf();
    }
}

void VitalityInsufficientView::OnFilmSeen()
{
    isIads = false;
    CloseSelf();
}

} // namespace vistoro
