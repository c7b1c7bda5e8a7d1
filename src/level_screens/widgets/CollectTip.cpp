#include "level_screens/widgets/CollectTip.h"

#include "core/CoreEvents.h"
#include "core/EventMgr.h"
#include "core/ILUtil.h"
#include "core/ViewMgr.h"
#include "engine/anim/Tween.h"
#include "engine/app/Clock.h"
#include "engine/text/Label.h"
#include "engine/types/Format.h"
#include "engine/types/Type.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Layout.h"
#include "engine/ui/RectTransform.h"
#include "widgets/LevelScreen.h"

#include <algorithm>

namespace vistoro {

namespace {

constexpr float RiseSeconds = 0.25f;
constexpr double MapSeconds = 3; // that the map stays
constexpr double SameTapSeconds = 0.5; // from touch to release
constexpr float Around = 100; // room beside the name, canvas units
constexpr float ScreenWidth = 1080, Edge = 20; // canvas units
constexpr float MapWidth = 560; // that the map and its text need, canvas units

bool IsLevelOnTop()
{
    return ViewMgr::GetTopView() == LevelScreen::Current();
}

} // namespace

void CollectTip::Describe(engine::Type<CollectTip>& type)
{
    type.Base<engine::Component>();
    type.Field("tipText", &CollectTip::tipText);
    type.Field("tipRect", &CollectTip::tipRect);
    type.Field("_tipBg", &CollectTip::_tipBg);
    type.Field("tip", &CollectTip::tip);
    type.Field("tipEndPos", &CollectTip::tipEndPos);
    type.Field("areaTip", &CollectTip::areaTip);
    type.Field("areaTipText", &CollectTip::areaTipText);
    type.Field("areaImages", &CollectTip::areaImages);
    type.Field("nameHeight", &CollectTip::nameHeight);
    type.Field("areaHeight", &CollectTip::areaHeight);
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

void CollectTip::ShowCollectTip(
    const std::string& name, const engine::Ref<engine::RectTransform>& entry, const std::vector<int>& areas)
{
    if (std::exchange(hiddenFor, {}) == entry && engine::Clock::Time() - hiddenAt < SameTapSeconds) {
        return; // this very tap has hidden it
    }
    shownFor = entry;
    tipText->SetText(name);
    areaTip->SetActive(!areas.empty());
    std::string numbers;
    for (const int area : areas) {
        numbers += (numbers.empty() ? "" : ",\u00A0") + std::to_string(area);
    }
    areaTipText->SetText(engine::FormatLoaded(ILUtil::Translate("zone_hint"), numbers));
    for (std::size_t i = 0; i < areaImages.size(); ++i) {
        const int area = static_cast<int>(i) + 1;
        areaImages[i]->SetActive(std::find(areas.begin(), areas.end(), area) != areas.end());
    }
    appearing.Stop();
    appearing = StartRoutine(Appear(entry));
}

engine::Task<> CollectTip::Appear(engine::Ref<engine::RectTransform> entry)
{
    co_await engine::Frames(1); // the tap that asked for it has passed
    const float width = std::min(engine::Layout::PreferredWidth(tipText->GetObject()) + Around, ScreenWidth - 2 * Edge);
    const bool hasMap = areaTip->IsActive();
    _tipBg->SetWidth(hasMap ? std::max(width, MapWidth) : width);
    _tipBg->SetHeight(nameHeight + (hasMap ? areaHeight : 0));

    engine::KillTweens(*tipRect);
    tipRect->SetPosition(entry->Position());
    const engine::Vector2 place = tipRect->AnchoredPosition();
    const float room = (ScreenWidth - _tipBg->Size().x) / 2 - Edge;
    tipRect->SetAnchoredPosition({ std::clamp(place.x, -room, room), place.y });
    tip->SetAlpha(1);
    engine::MoveAnchoredY(*tipRect, place.y + tipEndPos, RiseSeconds);
    if (hasMap) {
        co_await engine::Seconds(MapSeconds);
        co_await engine::Until(&IsLevelOnTop); // a lesson may still be talking about it
        Hide();
    }
}

void CollectTip::Hide()
{
    engine::KillTweens(*tipRect);
    tip->SetAlpha(0);
    hiddenFor = std::exchange(shownFor, {});
    hiddenAt = engine::Clock::Time();
}

void CollectTip::ResetTip(const ResetLevelBottomItemTip&)
{
    appearing.Stop();
    Hide();
}

} // namespace vistoro
