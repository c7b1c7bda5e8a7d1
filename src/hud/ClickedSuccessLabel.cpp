#include "hud/ClickedSuccessLabel.h"

#include "core/CoreEvents.h"
#include "core/EngineExtensions.h"
#include "core/EventMgr.h"
#include "core/GameLog.h"
#include "core/RectLayoutTool.h"
#include "engine/anim/Tween.h"
#include "engine/text/Label.h"
#include "engine/types/Type.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Fitters.h"
#include "engine/ui/Image.h"

#include <algorithm>

namespace vistoro {

namespace {

constexpr float AppearSeconds = 0.4f;
constexpr double StaySeconds = 2;
constexpr float Settling = 0.5f; // how far it sinks while it appears, interface units
constexpr int LargestFont = 38, SmallestFont = 2;

/// For a find at the upper edge, over which there is no room: the label still shows whole.
float HighestPlace()
{
    constexpr float HalfHeight = 46, Margin = 24; // canvas units
    return (engine::Canvas::Height() / 2 - engine::Canvas::NotchHeight() - HalfHeight - Margin)
        * engine::Canvas::WorldUnitsPerUnit();
}

} // namespace

void ClickedSuccessLabel::Describe(engine::Type<ClickedSuccessLabel>& type)
{
    type.Base<engine::Component>();
    type.Field("_fitter", &ClickedSuccessLabel::_fitter);
    type.Field("_itemImage", &ClickedSuccessLabel::_itemImage);
    type.Field("_itemName", &ClickedSuccessLabel::_itemName);
    type.Field("group", &ClickedSuccessLabel::group);
    type.Field("bg", &ClickedSuccessLabel::bg);
    type.Field("offset", &ClickedSuccessLabel::offset);
    type.Field("minSize", &ClickedSuccessLabel::minSize);
    type.Field("maxSize", &ClickedSuccessLabel::maxSize);
}

void ClickedSuccessLabel::OnEnable()
{
    EventMgr::Instance().AddListener<ResetSuccessLabelEvent>({ this, &ClickedSuccessLabel::OnReset });
    group->SetAlpha(0);
}

void ClickedSuccessLabel::OnDisable()
{
    EventMgr::Instance().RemoveListener<ResetSuccessLabelEvent>({ this, &ClickedSuccessLabel::OnReset });
}

void ClickedSuccessLabel::ShowLabel(const FoundThing& thing, const std::string& name)
{
    if (!thing.sprite) {
        GameLog::LogError("空的");
        return;
    }
    _itemImage->SetSprite(thing.sprite);
    _fitter->SetRatio(EngineExtensions::GetAspectRatio(thing.sprite));
    _itemName->SetText(name);
    ChangeWidth();

    engine::KillTweens(GetTransform());
    engine::KillTweens(group);
    const float y = std::min(thing.position.y - Settling, HighestPlace());
    GetTransform().SetPosition({ thing.position.x, y + Settling, thing.position.z });
    engine::MoveWorldY(GetTransform(), y, AppearSeconds);
    engine::FadeTo(group, 1, AppearSeconds);
    waitReset.Stop();
    waitReset =
        EngineExtensions::StartDelayed(*this, AppearSeconds + StaySeconds, { this, &ClickedSuccessLabel::Reset });
}

void ClickedSuccessLabel::Reset()
{
    engine::KillTweens(GetTransform());
    engine::KillTweens(group);
    group->SetAlpha(0);
}

/// The background hugs the name; a long name gets smaller letters.
void ClickedSuccessLabel::ChangeWidth()
{
    int size = LargestFont;
    const auto width = [&] {
        return RectLayoutTool::GetTextPreferredWidthSize(*_itemName, static_cast<float>(size)) + offset;
    };
    while (size > SmallestFont && width() > maxSize) {
        --size;
    }
    _itemName->SetFontSize(static_cast<float>(size));
    bg->SetWidth(std::clamp(width(), minSize, maxSize));
}

} // namespace vistoro
