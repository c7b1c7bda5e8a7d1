#include "progression/vitality/VitalityRefill.h"

#include "data/GameConfig.h"
#include "data/NativeDataManager.h"
#include "data/NoADPopupConfig.h"
#include "data/VitalityRemoteConfig.h"
#include "data/VitalitySystemData.h"
#include "level/LevelManager.h"
#include "progression/vitality/VitalityCountItem.h"
#include "progression/vitality/VitalityDataView.h"
#include "progression/vitality/VitalityGetTipView.h"
#include "progression/vitality/VitalityTipViews.h"

namespace vistoro {

using Source = EventKinds::EStaminaGetType;

namespace {

std::shared_ptr<VitalityRemoteConfig> Config()
{
    return GameConfig::GetConfig<VitalityRemoteConfig>();
}

template <class T> void QueueView(ViewDatas datas = {})
{
    LevelManager::Instance()->AddPopupViewInQueueTask(
        LevelPopSort::NoADPopup, LevelPopupView(engine::TypeOf<T>(), std::move(datas)), QueueTaskScenesType::Normal);
}

} // namespace

void VitalityRefill::OnFilmSeen(int amount, int grade)
{
    LevelManager::Instance()->AddVitality(Source::rads_stamina_x, amount, grade);
    // It saves, so the film isn't counted without what it has earned.
    NativeDataManager::GetNativeData<VitalitySystemData>()->WatchVideoSucceed();
    if (Config()->show_icon) {
        QueueView<VitalityGetTipView>(ViewDatas::Of(amount));
    }
}

void VitalityRefill::OnInterstitialSeen(int amount, int filmGrade)
{
    GameConfig::GetConfig<NoADPopupConfig>()->AddInterNum();
    LevelManager::Instance()->AddVitality(Source::iad, amount, 0);
    if (!Config()->show_icon) {
        return;
    }
    if (filmGrade > 1) {
        QueueView<VitalityDataView>(ViewDatas::Of(filmGrade));
    } else if (Config()->show_get_vitality_effect) {
        QueueView<VitalityGetTipView>(ViewDatas::Of(amount));
    }
}

void VitalityRefill::OnFirstInterstitialSeen()
{
    GameConfig::GetConfig<NoADPopupConfig>()->AddInterNum();
    LevelManager::Instance()->AddVitality(Source::iad, Config()->insert_vitality_count, 0);
    VitalityCountItem::Introduce();
    if (Config()->show_icon && Config()->show_vitality_info) {
        QueueView<VitalityInfoTipView>();
    }
}

} // namespace vistoro
