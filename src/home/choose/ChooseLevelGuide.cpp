#include "home/choose/ChooseLevelGuide.h"

#include "core/EngineExtensions.h"
#include "data/NativeDataManager.h"
#include "engine/anim/Tween.h"
#include "engine/text/LocalizedLabel.h"
#include "engine/types/Type.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "services/Analytics.h"

namespace vistoro {

namespace {

constexpr double Delay = 0.4; // seconds; the page has slid in
constexpr float FadeTime = 0.2f;
constexpr int LitOrder = 720; // above the dark; what is tapped and said lies above that

} // namespace

void ChooseLevelGuideModel::Describe(engine::Type<ChooseLevelGuideModel>& type)
{
    type.Field("isChooseLevelGuideComplete", &ChooseLevelGuideModel::isChooseLevelGuideComplete);
}

void ChooseLevelGuide::Step::Describe(engine::Type<Step>& type)
{
    type.Field("lit", &Step::lit);
    type.Field("target", &Step::target);
    type.Field("fingertip", &Step::fingertip);
    type.Field("text", &Step::text);
}

void ChooseLevelGuide::Describe(engine::Type<ChooseLevelGuide>& type)
{
    type.Base<Component>();
    type.Field("steps", &ChooseLevelGuide::steps);
    type.Field("guideBg", &ChooseLevelGuide::guideBg);
    type.Field("tap", &ChooseLevelGuide::tap);
    type.Field("text", &ChooseLevelGuide::text);
    type.Field("hand", &ChooseLevelGuide::hand);
}

void ChooseLevelGuide::TryBegin(Listener listener)
{
    const auto record = NativeDataManager::GetNativeData<ChooseLevelGuideModel>();
    if (record->isChooseLevelGuideComplete) {
        return;
    }
    record->isChooseLevelGuideComplete = true;
    record->Save(true);
    onTapped = std::move(listener);
    isRunning = true;
    guideBg->SetActive(true); // still invisible, but from now on it takes all taps
    guideBg->GetComponent<engine::CanvasGroup>()->SetAlpha(0);
    EngineExtensions::StartDelayed(*this, Delay, { this, &ChooseLevelGuide::Begin });
}

void ChooseLevelGuide::Begin()
{
    tap->onClick.Add({ this, &ChooseLevelGuide::OnTap });
    engine::FadeTo(guideBg->GetComponent<engine::CanvasGroup>(), 1, FadeTime);
    Show();
}

void ChooseLevelGuide::Show()
{
    Light(true);
    text->SetKey(steps[current].text);
    PointAtTarget();
    Analytics::LevelChooseTutorialImp(static_cast<int>(current) + 1);
}

/// Follows its target, which moves when the window changes its shape.
void ChooseLevelGuide::OnLateUpdate()
{
    if (isRunning) {
        PointAtTarget();
    }
}

void ChooseLevelGuide::PointAtTarget()
{
    const Step& step = steps[current];
    const engine::Rect area = step.target->GetRect();
    engine::RectTransform& place = *engine::RectTransform::Of(&tap->GetObject());
    place.SetSizeDelta(step.target->Size());
    place.SetPosition(step.target->ToWorld(area.Center()));
    hand->SetPosition(
        step.target->ToWorld({ area.x + area.width * step.fingertip.x, area.y + area.height * step.fingertip.y }));
}

void ChooseLevelGuide::OnTap()
{
    Analytics::LevelChooseTutorialClk(static_cast<int>(current) + 1);
    Light(false);
    onTapped(static_cast<int>(current));
    if (++current < steps.size()) {
        Show();
    } else {
        guideBg->SetActive(false);
        isRunning = false;
    }
}

/// A canvas of its own lifts an object; without it, it is back in its place.
void ChooseLevelGuide::Light(bool isLit) const
{
    for (const engine::Ref<engine::Object>& object : steps[current].lit) {
        if (isLit) {
            object->AddComponent<engine::Canvas>()->SetSortingOrder(LitOrder);
        } else {
            engine::Destroy(engine::Ref<engine::Component>(object->GetComponent<engine::Canvas>()));
        }
    }
}

} // namespace vistoro
