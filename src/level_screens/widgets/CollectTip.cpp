#include "level_screens/widgets/CollectTip.h"

#include "core/CoreEvents.h"
#include "core/EventMgr.h"
#include "engine/anim/Tween.h"
#include "engine/text/Label.h"
#include "engine/types/Type.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Layout.h"
#include "engine/ui/RectTransform.h"

#include <algorithm>

namespace vistoro {

namespace {

constexpr float RiseSeconds = 0.25f;
constexpr float Around = 100; // room beside the name, canvas units
constexpr float ScreenWidth = 1080, Edge = 20; // canvas units

} // namespace

void CollectTip::Describe(engine::Type<CollectTip>& type)
{
    type.Base<engine::Component>();
    type.Field("tipText", &CollectTip::tipText);
    type.Field("tipRect", &CollectTip::tipRect);
    type.Field("_tipBg", &CollectTip::_tipBg);
    type.Field("tip", &CollectTip::tip);
    type.Field("tipEndPos", &CollectTip::tipEndPos);
}

void CollectTip::OnCreate()
{
    tip->SetAlpha(0);
    EventMgr::Instance().AddListener<ResetLevelBottomItemTip>({ this, &CollectTip::ResetTip });
}

void CollectTip::OnDestroy()
{
    EventMgr::Instance().RemoveListener<ResetLevelBottomItemTip>({ this, &CollectTip::ResetTip });
}

void CollectTip::ShowCollectTip(const std::string& name, const engine::Ref<engine::RectTransform>& entry)
{
    tipText->SetText(name);
    appearing.Stop();
    appearing = StartRoutine(Appear(entry));
}

engine::Task<> CollectTip::Appear(engine::Ref<engine::RectTransform> entry)
{
    co_await engine::Frames(1); // the tap that asked for it has passed
    const float width =
        std::min(engine::Layout::PreferredWidth(tipText->GetObject()) + Around, ScreenWidth - 2 * Edge);
    _tipBg->SetWidth(width);

    engine::KillTweens(*tipRect);
    tipRect->SetPosition(entry->Position());
    const engine::Vector2 place = tipRect->AnchoredPosition();
    const float room = (ScreenWidth - width) / 2 - Edge;
    tipRect->SetAnchoredPosition({ std::clamp(place.x, -room, room), place.y });
    tip->SetAlpha(1);
    engine::MoveAnchoredY(*tipRect, place.y + tipEndPos, RiseSeconds);
}

void CollectTip::ResetTip(const ResetLevelBottomItemTip&)
{
    appearing.Stop();
    engine::KillTweens(*tipRect);
    tip->SetAlpha(0);
}

} // namespace vistoro
