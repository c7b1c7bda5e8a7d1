#include "progression/vitality/VitalityCountItem.h"

#include "core/CoreEvents.h"
#include "core/CoroutineTools.h"
#include "core/EngineExtensions.h"
#include "core/EventMgr.h"
#include "core/GameDefine.h"
#include "core/MusicManager.h"
#include "core/ViewMgr.h"
#include "data/GameConfig.h"
#include "data/InterstitialConfig.h"
#include "data/NativeDataManager.h"
#include "data/VitalityRemoteConfig.h"
#include "data/VitalitySystemData.h"
#include "engine/scene/ObjectPool.h"
#include "engine/text/Label.h"
#include "engine/types/Format.h"
#include "engine/types/Type.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "level/LevelEvents.h"
#include "level/LevelManager.h"
#include "progression/vitality/VitalityDataView.h"
#include "widgets/LevelScreen.h"
#include "widgets/MoveEffect.h"
#include "widgets/VibrationController.h"

namespace vistoro {

using engine::Ref;

namespace {

// Seconds.
constexpr float GainAppears = 0.4f, GainFades = 0.85f;
constexpr float SunFlies = 0.6f, SunFades = 0.5f;
constexpr float StayForSun = 2.5f;
constexpr float ShakeTime = 0.9f;

constexpr float ShakeWidth = 12; // canvas units

std::shared_ptr<VitalityRemoteConfig> Config()
{
    return GameConfig::GetConfig<VitalityRemoteConfig>();
}

bool RunsOnVitality()
{
    const GameType mode = LevelManager::Instance()->currentGameType;
    return (mode == GameType::FindIt || mode == GameType::Match) && Config()->IsInterstitialADOpen()
        && Config()->show_icon && !InterstitialConfig::IsRemoveInter();
}

} // namespace

void VitalityCountItem::Describe(engine::Type<VitalityCountItem>& type)
{
    type.Base<Component>();
    type.Field("moveEffect", &VitalityCountItem::moveEffect);
    type.Field("sunImage", &VitalityCountItem::sunImage);
    type.Field("m1", &VitalityCountItem::m1);
    type.Field("m2", &VitalityCountItem::m2);
    type.Field("countDownImage", &VitalityCountItem::countDownImage);
    type.Field("text", &VitalityCountItem::text);
    type.Field("addVitalityText", &VitalityCountItem::addVitalityText);
    type.Field("addVitalityTextCanvasGroup", &VitalityCountItem::addVitalityTextCanvasGroup);
    type.Field("startPos", &VitalityCountItem::startPos);
    type.Field("endPos", &VitalityCountItem::endPos);
    type.Field("effect", &VitalityCountItem::effect);
    type.Operation("OnClickButton", &VitalityCountItem::OnClickButton);
}

Ref<VitalityCountItem> VitalityCountItem::InLevelScreen()
{
    const auto screen = LevelScreen::Current();
    return screen ? screen->GetObject().FindComponent<VitalityCountItem>(true) : Ref<VitalityCountItem>();
}

Ref<VitalityCountItem> VitalityCountItem::OfLevel()
{
    const Ref<VitalityCountItem> item = InLevelScreen();
    return item && item->IsRunning() ? item : Ref<VitalityCountItem>();
}

void VitalityCountItem::Introduce()
{
    NativeDataManager::GetNativeData<VitalitySystemData>()->MarkAsDisplayed();
    const Ref<VitalityCountItem> item = InLevelScreen();
    if (item && !item->IsRunning() && RunsOnVitality()) {
        item->GetObject().SetActive(true);
        item->Appear();
    }
}

void VitalityCountItem::OnCreate()
{
    // Also while it is hidden.
    EventMgr::Instance().AddListener<VitalityRefilledByAdEvent>({ this, &VitalityCountItem::OnRefilledByAd });
}

void VitalityCountItem::OnStart()
{
    if (RunsOnVitality() && NativeDataManager::GetNativeData<VitalitySystemData>()->isDisplayedVitalityItem) {
        Appear();
    } else {
        GetObject().SetActive(false);
    }
}

void VitalityCountItem::OnEnable()
{
    EventMgr::Instance().AddListener<VitalityItemQuiver>({ this, &VitalityCountItem::OnVitalityItemQuiver });
    CoroutineTools::Instance()->AddPerSecondUpdateFunction({ this, &VitalityCountItem::SecondUpdate });
}

void VitalityCountItem::OnDisable()
{
    EventMgr::Instance().RemoveListener<VitalityItemQuiver>({ this, &VitalityCountItem::OnVitalityItemQuiver });
    CoroutineTools::Instance()->RemovePerSecondUpdateFunction({ this, &VitalityCountItem::SecondUpdate });
}

void VitalityCountItem::Appear()
{
    moveEffect->AddTransform(engine::RectTransform::Of(&GetObject()), MoveEffect::LeftSort::VitalityCountItem);
    addVitalityTextCanvasGroup->SetAlpha(0);
    countDownImage->SetActive(Config()->show_countdow);
    SecondUpdate();
}

/// The player has bought off the ads.
void VitalityCountItem::Close()
{
    EventMgr::Instance().Raise(MoveEffectRemoveTransform(engine::RectTransform::Of(&GetObject())));
    GetObject().SetActive(false);
}

void VitalityCountItem::SecondUpdate()
{
    if (InterstitialConfig::IsRemoveInter()) {
        Close();
        return;
    }
    const float count = LevelManager::Instance()->VitalityCount();
    text->SetText(engine::Format("{:g}/{}", count, Config()->vitality_max));
    if (const auto& warnings = Config()->vitality_quiver; !warnings.empty()) {
        sunImage->SetSprite(count < static_cast<float>(warnings.back()) ? m2 : m1);
    }
}

void VitalityCountItem::OnClickButton()
{
    ViewMgr::Instance()->ShowView<VitalityDataView>();
}

void VitalityCountItem::OnRefilledByAd(const VitalityRefilledByAdEvent&)
{
    const bool isNew = !NativeDataManager::GetNativeData<VitalitySystemData>()->isDisplayedVitalityItem;
    if (isNew && Config()->show_icon && !Config()->show_vitality_insufficient_view) {
        Introduce();
    }
}

// Little is left.

void VitalityCountItem::OnVitalityItemQuiver(const VitalityItemQuiver&)
{
    moveEffect->OnlyItemMove(
        engine::RectTransform::Of(&GetObject()), true, { this, &VitalityCountItem::Quiver }, ShakeTime);
}

void VitalityCountItem::Quiver()
{
    MusicManager::Instance()->PlayEffectMusic(ESoundType::CountDown);
    VibrationController::Vibration();
    engine::CompleteTweens(sunImage->GetTransform());
    engine::Shake(sunImage->GetTransform(), { ShakeWidth, 0, 0 }, ShakeTime);
}

// Some comes back.

int VitalityCountItem::KindGain()
{
    const bool isMatch = LevelManager::Instance()->currentGameType == GameType::Match;
    return isMatch ? Config()->match_add_vitality_count : Config()->main_add_vitality_count;
}

void VitalityCountItem::OnKindItemOver(const engine::Vector3& place)
{
    const int gain = KindGain();
    if (gain == 0) {
        return;
    }
    LevelManager::Instance()->AddVitality(EventKinds::EStaminaGetType::item, gain, 0);
    ComeIntoSight(StayForSun);
    const Ref<engine::Object> sun = GameDefine::CommonPool().Spawn("Effects/FlyingSun", &GetObject());
    sun->GetTransform().SetPosition(place);
    const auto land = [this, sun, gain] {
        GameDefine::CommonPool().DespawnLater(sun, SunFades, &ViewMgr::ViewPool()->GetObject());
        FlashAnimation();
        ShowGain(gain);
    };
    engine::MoveLocal(sun, {}, SunFlies).OnComplete({ this, land });
}

void VitalityCountItem::ComeIntoSight(float seconds)
{
    moveEffect->OnlyItemMove(engine::RectTransform::Of(&GetObject()), true, {}, seconds);
}

engine::Vector3 VitalityCountItem::PlaceInSight() const
{
    return moveEffect->GetWorldSpacePosition(engine::RectTransform::Of(&GetObject()), true);
}

void VitalityCountItem::ShowGain(int amount)
{
    SecondUpdate();
    addVitalityText->SetText(engine::Format("+{}", amount));
    engine::Transform& gain = addVitalityTextCanvasGroup->GetTransform();
    engine::KillTweens(gain);
    engine::KillTweens(addVitalityTextCanvasGroup);
    addVitalityTextCanvasGroup->SetAlpha(0);
    gain.SetLocalPosition(startPos->GetTransform().LocalPosition());
    engine::MoveLocal(gain, endPos->GetTransform().LocalPosition(), GainAppears + GainFades);
    engine::Sequence()
        .Then(engine::FadeTo(addVitalityTextCanvasGroup, 1, GainAppears))
        .Then(engine::FadeTo(addVitalityTextCanvasGroup, 0, GainFades));
}

void VitalityCountItem::FlashAnimation()
{
    effect->SetActive(false);
    effect->SetActive(true);
}

} // namespace vistoro
