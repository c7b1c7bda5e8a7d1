#include "props/NewRadarProp.h"

#include "core/EventMgr.h"
#include "core/MusicManager.h"
#include "core/ViewMgr.h"
#include "engine/anim/Tween.h"
#include "engine/app/Clock.h"
#include "engine/scene/Template.h"
#include "engine/text/Label.h"
#include "engine/types/Format.h"
#include "engine/types/Type.h"
#include "engine/ui/Image.h"
#include "level/LevelEvents.h"
#include "level/LevelManager.h"
#include "props/NewRadarItem.h"
#include "props/NewRadarManager.h"
#include "props/NewRadarTip.h"
#include "props/ScenesImageTipBg.h"
#include "services/Analytics.h"
#include "widgets/AnimationCurvePreinstall.h"
#include "widgets/LevelScreen.h"
#include "widgets/PropButtonEvents.h"
#include "widgets/VibrationController.h"

namespace vistoro {

using engine::Object;
using engine::Ref;

namespace {

constexpr float SecondsBetweenCalls = 6;
constexpr float PulseSeconds = 0.25f; // one way
constexpr float BurstSeconds = 0.6f;
constexpr int GlowLevel = 2, RaysLevel = 4; // from here on

} // namespace

void NewRadarProp::Describe(engine::Type<NewRadarProp>& type)
{
    type.Base<engine::Component>();
    type.Field("father", &NewRadarProp::father);
    type.Field("levelText", &NewRadarProp::levelText);
    type.Field("pointer", &NewRadarProp::pointer);
    type.Field("scan", &NewRadarProp::scan);
    type.Field("exclamation", &NewRadarProp::exclamation);
    type.Field("glow", &NewRadarProp::glow);
    type.Field("rays", &NewRadarProp::rays);
    type.Field("tip", &NewRadarProp::tip);
    type.Field("scanningText", &NewRadarProp::scanningText);
    type.Field("foundText", &NewRadarProp::foundText);
    type.Field("handTip", &NewRadarProp::handTip);
    type.Field("upEffect", &NewRadarProp::upEffect);
    type.Field("upgradesText", &NewRadarProp::upgradesText);
    type.Field("targetTip", &NewRadarProp::targetTip);
    type.Operation("OnButtonClick", &NewRadarProp::OnButtonClick);
}

void NewRadarProp::OnCreate()
{
    EventMgr::Instance().AddListener<NewRadarPropTouchEvent>({ this, &NewRadarProp::OnTouch });
    EventMgr::Instance().AddListener<NewRadarProDOScaleEvent>({ this, &NewRadarProp::OnDOScale });
    ShowLevelText();
    HidTip();
}

void NewRadarProp::OnUpdate()
{
    const Ref<NewRadarManager> radar = NewRadarManager::Current();
    ShowFace(*radar);
    const bool isTop = ViewMgr::GetTopView() == LevelScreen::Current() && radar->HasTargets();
    handTip->SetActive(isCalling && isTop);
    if (!isTop) {
        if (tip->IsActive()) { // no bubble while the player can't tap the button, but then it comes again
            ShowTip(Face::Off);
        }
        return;
    }
    if (const Face face = FaceOf(*radar); face != toldFace) {
        ShowTip(face);
    }
    if (!radar->IsCanShowNewRadarItem()) {
        HidFindTip();
    } else if (!isCalling) {
        ShowFindTip();
    } else if (LevelScreen::IsWatched() && (callTime += engine::Clock::Step()) >= SecondsBetweenCalls) {
        CallPlayer();
    }
}

NewRadarProp::Face NewRadarProp::FaceOf(const NewRadarManager& radar)
{
    if (!radar.IsActivate()) {
        return Face::Off;
    }
    return radar.IsCanShowNewRadarItem() || radar.IsShowNewRadarItem() ? Face::Found : Face::Scanning;
}

void NewRadarProp::ShowFace(const NewRadarManager& radar)
{
    const Face face = FaceOf(radar);
    pointer->SetActive(face == Face::Scanning);
    scan->GetObject().SetActive(face != Face::Off);
    scan->SetFillAmount(face == Face::Found ? 1 : 0.1f + 0.8f * radar.Time() / static_cast<float>(radar.MaxTime()));
    exclamation->SetActive(face == Face::Found);
    glow->SetActive(face == Face::Found || (face == Face::Scanning && shownLevel >= GlowLevel));
    rays->SetActive(face == Face::Scanning && shownLevel >= RaysLevel);
}

void NewRadarProp::ShowTip(Face face)
{
    toldFace = face;
    tip->SetActive(face != Face::Off);
    scanningText->SetActive(face == Face::Scanning);
    foundText->SetActive(face == Face::Found);
}

void NewRadarProp::HidTip()
{
    tip->SetActive(false);
}

void NewRadarProp::ShowFindTip()
{
    isCalling = true;
    CallPlayer();
}

void NewRadarProp::HidFindTip()
{
    if (std::exchange(isCalling, false)) {
        MusicManager::Instance()->StopEffectMusic(ESoundType::audio_radar);
    }
}

void NewRadarProp::CallPlayer()
{
    callTime = 0;
    MusicManager::Instance()->PlayEffectMusic(ESoundType::audio_radar);
    VibrationController::Vibration();
}

void NewRadarProp::OnButtonClick()
{
    Analytics::Radar2Click(LevelManager::Instance()->CurrentPlace());
    HidTip();
    HidFindTip();
    const Ref<NewRadarManager> radar = NewRadarManager::Current();
    if (radar->IsCanShowNewRadarItem()) {
        radar->CreatNewRadarItem();
    } else if (radar->IsShowNewRadarItem()) {
        radar->MoveCameraToNewRadarItem({ this, &NewRadarProp::ShowTipAtTarget });
    } else {
        ViewMgr::Instance()->ShowView<NewRadarTip>();
    }
}

void NewRadarProp::ShowTipAtTarget()
{
    const Ref<NewRadarItem> target = NewRadarManager::Current()->GetNewRadarItem();
    if (target) { // it may have been found on the way
        const Ref<Object> screen(&LevelScreen::Current()->GetObject());
        engine::Instantiate(targetTip, screen)->GetComponent<ScenesImageTipBg>()->Init(target->TipPosition());
    }
}

// Level-ups.

void NewRadarProp::ShowLevelText()
{
    shownLevel = NewRadarManager::Current()->NewRadarLevel();
    levelText->SetText(engine::Format("LV.{}", shownLevel + 1));
}

void NewRadarProp::UpgradesEffect()
{
    if (shownLevel == NewRadarManager::Current()->NewRadarLevel()) {
        return;
    }
    ShowLevelText();
    const Ref<Object> badge(&levelText->GetObject());
    engine::KillTweens(badge);
    badge->GetTransform().SetLocalScale({ 0.5f, 0.5f, 1 });
    engine::ScaleTo(badge, 1, BurstSeconds)
        .SetEase(AnimationCurvePreinstall::Instance()->newRadarPropTextEffectAnimationCurve);
    upgradesText->SetText(levelText->Text());
    upEffect->SetActive(false);
    upEffect->SetActive(true); // it plays from the start
}

void NewRadarProp::OnDOScale(const NewRadarProDOScaleEvent& event)
{
    engine::KillTweens(father);
    father->GetTransform().SetLocalScale({ 1, 1, 1 });
    engine::Sequence()
        .Then(engine::ScaleTo(father, 0.85f, PulseSeconds))
        .Then(engine::ScaleTo(father, 1, PulseSeconds));
    event.onCompleteAction();
}

} // namespace vistoro
