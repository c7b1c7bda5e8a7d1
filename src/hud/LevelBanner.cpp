#include "hud/LevelBanner.h"

#include "core/MusicManager.h"
#include "engine/anim/Tween.h"
#include "engine/types/Type.h"
#include "engine/ui/RectTransform.h"
#include "widgets/LevelProgressItem.h"
#include "widgets/MoveEffect.h"

namespace vistoro {

void LevelBanner::Describe(engine::Type<LevelBanner>& type)
{
    type.Base<engine::Component>();
    type.Field("upMark", &LevelBanner::upMark);
    type.Field("downMark", &LevelBanner::downMark);
    type.Field("sideWidgets", &LevelBanner::sideWidgets);
    type.Field("badge", &LevelBanner::badge);
    type.Field("travel", &LevelBanner::travel);
    type.Operation("Toggle", &LevelBanner::Toggle);
}

void LevelBanner::OnCreate()
{
    upY = engine::RectTransform::Of(&GetObject())->AnchoredPosition().y;
}

void LevelBanner::Show(bool rises)
{
    isRising = rises;
    engine::KillTweens(GetTransform());
    upMark->SetActive(!rises);
    downMark->SetActive(rises);
    if (badge) {
        badge->SetActive(!rises);
    }
}

void LevelBanner::Up()
{
    Show(true);
    sideWidgets->OverallMove(true);
    engine::MoveAnchoredY(GetTransform(), upY, SlideSeconds)
        .SetEase(MusicManager::Instance()->GetRTLCurve())
        .OnComplete({ this, &LevelBanner::OnRisen });
}

void LevelBanner::OnRisen()
{
    isUp = true;
    std::exchange(onceUp, {})();
}

void LevelBanner::Down()
{
    Show(false);
    sideWidgets->OverallMove(false);
    engine::MoveAnchoredY(GetTransform(), upY - travel, SlideSeconds)
        .SetEase(MusicManager::Instance()->GetRTLCurve())
        .OnComplete({ this, [this] { isUp = false; } });
}

void LevelBanner::Toggle()
{
    if (isRising) {
        Down();
    } else {
        Up();
    }
}

} // namespace vistoro
