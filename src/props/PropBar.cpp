#include "props/PropBar.h"

#include "core/EventMgr.h"
#include "engine/anim/Tween.h"
#include "engine/app/App.h"
#include "engine/types/Type.h"
#include "engine/ui/RectTransform.h"

#include <algorithm>

namespace vistoro {

using engine::Object;
using engine::Ref;

namespace {

constexpr float SlotWidth = 166;
constexpr float MoveSeconds = 0.5f;

struct CurrentBar {
    Ref<PropBar> bar;
};

} // namespace

void PropBar::Describe(engine::Type<PropBar>& type)
{
    type.Base<engine::Component>();
    type.Field("compassProp", &PropBar::compassProp);
    type.Field("newRadarProp", &PropBar::newRadarProp);
    type.Field("magnifiersProp", &PropBar::magnifiersProp);
    type.Field("rightSpace", &PropBar::rightSpace);
    type.Field("space", &PropBar::space);
}

Ref<PropBar> PropBar::GetRadarProp()
{
    return engine::PerRun<CurrentBar>().bar;
}

void PropBar::OnCreate()
{
    engine::PerRun<CurrentBar>().bar = this;
    allProp = { { PropType::MagnifiersProp, magnifiersProp }, { PropType::CompassProp, compassProp },
        { PropType::NewRadarProp, newRadarProp } };
    std::erase_if(allProp, [](const auto& prop) { return !prop.second; });
    for (const auto& [type, button] : allProp) {
        button->SetActive(false);
    }
    EventMgr::Instance().AddListener<PropBarShowPropTypeEvent>({ this, &PropBar::OnShowProp });
}

std::size_t PropBar::SlotOf(PropType propType) const
{
    return static_cast<std::size_t>(
        std::lower_bound(propTypeList.begin(), propTypeList.end(), propType) - propTypeList.begin());
}

float PropBar::PlaceOf(std::size_t slot) const
{
    return -(rightSpace + SlotWidth / 2 + (SlotWidth + space) * static_cast<float>(slot));
}

engine::Vector3 PropBar::GetWorldSpacePosition(PropType propType) const
{
    const auto& rect = static_cast<const engine::RectTransform&>(GetTransform());
    const engine::Rect area = rect.GetRect();
    return rect.ToWorld({ area.Right() + PlaceOf(SlotOf(propType)), area.Center().y, 0 });
}

Ref<Object> PropBar::Button(PropType propType) const
{
    const bool isListed = std::find(propTypeList.begin(), propTypeList.end(), propType) != propTypeList.end();
    return isListed ? allProp.at(propType) : nullptr;
}

void PropBar::HideProp(PropType propType, bool isHide)
{
    if (const auto prop = allProp.find(propType); prop != allProp.end()) {
        prop->second->SetActive(!isHide);
    }
}

void PropBar::OnShowProp(const PropBarShowPropTypeEvent& event)
{
    const auto prop = allProp.find(event.propType);
    if (prop == allProp.end()
        || std::find(propTypeList.begin(), propTypeList.end(), event.propType) != propTypeList.end()) {
        return;
    }
    const std::size_t slot = SlotOf(event.propType);
    propTypeList.insert(propTypeList.begin() + static_cast<std::ptrdiff_t>(slot), event.propType);

    const bool slidesIn = event.isShowAnimation && slot + 1 < propTypeList.size(); // together with those it pushes on
    for (std::size_t i = slot; i < propTypeList.size(); ++i) {
        const Ref<Object>& button = allProp[propTypeList[i]];
        engine::KillTweens(button);
        button->GetTransform().SetLocalScale({ 1, 1, 1 }); // it may still be growing, having come with the same find
        if (i == slot || !slidesIn) {
            const Ref<engine::RectTransform> rect = engine::RectTransform::Of(button);
            rect->SetAnchoredPosition({ PlaceOf(i) + (slidesIn ? SlotWidth / 2 : 0), 0 });
        }
        if (slidesIn) {
            engine::MoveAnchoredX(button, PlaceOf(i), MoveSeconds);
        }
    }
    prop->second->SetActive(true);
    if (event.isShowAnimation) {
        prop->second->GetTransform().SetLocalScale({ 0, 0, 1 });
        engine::Sequence()
            .Then(engine::ScaleTo(prop->second, 1.1f, 0.3f))
            .Then(engine::ScaleTo(prop->second, 1, 0.15f));
    }
}

} // namespace vistoro
