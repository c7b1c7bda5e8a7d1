#include "progression/vitality/VitalityFilmButton.h"

#include "core/CoroutineTools.h"
#include "core/GameLog.h"
#include "core/ILUtil.h"
#include "core/TipView.h"
#include "data/GameConfig.h"
#include "data/NativeDataManager.h"
#include "data/VitalityRemoteConfig.h"
#include "data/VitalitySystemData.h"
#include "engine/text/Label.h"
#include "engine/types/Format.h"
#include "engine/types/Type.h"
#include "engine/ui/Button.h"
#include "progression/vitality/VitalityRefill.h"
#include "store/ADExtension.h"
#include "widgets/HorizontalBgTextLayout.h"

namespace vistoro {

void VitalityFilmButton::Describe(engine::Type<VitalityFilmButton>& type)
{
    type.Base<Component>();
    type.Field("videoButton", &VitalityFilmButton::videoButton);
    type.Field("videoVitalityText", &VitalityFilmButton::videoVitalityText);
    type.Field("row", &VitalityFilmButton::row);
    type.Field("pointImage", &VitalityFilmButton::pointImage);
    type.Field("watchVideoCountText", &VitalityFilmButton::watchVideoCountText);
    type.Field("haveWatchVideoCount", &VitalityFilmButton::haveWatchVideoCount);
    type.Field("noHaveWatchVideoCount", &VitalityFilmButton::noHaveWatchVideoCount);
    type.Field("resetTimeText", &VitalityFilmButton::resetTimeText);
    type.Operation("OnClick", &VitalityFilmButton::OnClick);
}

void VitalityFilmButton::OnEnable()
{
    Refresh();
    CoroutineTools::Instance()->AddPerSecondUpdateFunction({ this, &VitalityFilmButton::Refresh });
}

void VitalityFilmButton::OnDisable()
{
    CoroutineTools::Instance()->RemovePerSecondUpdateFunction({ this, &VitalityFilmButton::Refresh });
}

void VitalityFilmButton::Refresh()
{
    const auto vitality = NativeDataManager::GetNativeData<VitalitySystemData>();
    const int left = vitality->GetTodayResidueWatchVideoCount();
    const bool isLimited = GameConfig::GetConfig<VitalityRemoteConfig>()->watch_video_count != -1;
    videoButton->SetInteractable(left > 0);
    haveWatchVideoCount->SetActive(left > 0);
    noHaveWatchVideoCount->SetActive(left <= 0);
    pointImage->SetActive(left > 0 && isLimited);
    watchVideoCountText->SetText(std::to_string(left));
    resetTimeText->SetText(VitalitySystemData::GetResetWatchVideoCountTime());
    videoVitalityText->SetText(engine::Format("+{}", vitality->GetWatchVideoGetVitalityCount()));
    row->ChangePosition();
}

void VitalityFilmButton::OnClick()
{
    if (!ADExtension::ServesFilms()) {
        TipUtil::ShowTip(ILUtil::Translate("film.none"));
        return;
    }
    // What the button says now: the film may end on a new day, which begins a new row.
    const auto vitality = NativeDataManager::GetNativeData<VitalitySystemData>();
    const int amount = vitality->GetWatchVideoGetVitalityCount();
    const int grade = vitality->GetWatchVideoGetVitalityGrade();
    const auto seen = [self = engine::Ref<VitalityFilmButton>(this), amount, grade] {
        VitalityRefill::OnFilmSeen(amount, grade); // even if nobody waits for it any more
        if (self) {
            self->Refresh();
            self->onFilmSeen();
        }
    };
    ADExtension::ShowADLoadingView("get_stamina", seen, [] { GameLog::Log("关闭激励视频"); });
}

} // namespace vistoro
