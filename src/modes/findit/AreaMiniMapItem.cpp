#include "modes/findit/AreaMiniMapItem.h"

#include "engine/anim/Tween.h"
#include "engine/render/Camera.h"
#include "engine/types/Type.h"
#include "engine/ui/CanvasGroup.h"
#include "level/LevelManager.h"
#include "modes/findit/FinditLevelAndUI.h"
#include "props/AreaTipManager.h"

namespace vistoro {

namespace {

/// The quarter that the middle of the screen shows.
int SeenArea()
{
    const auto level = LevelManager::Instance()->ConvertActiveLevelViewBase<FinditLevelAndUI>();
    return level->MapLevel()->Areas().GetAreaNum(engine::Camera::Main()->GetTransform().Position().XY());
}

} // namespace

void AreaMiniMapItem::Describe(engine::Type<AreaMiniMapItem>& type)
{
    type.Base<engine::Component>();
    type.Field("areaImageArray", &AreaMiniMapItem::areaImageArray);
}

void AreaMiniMapItem::OnStart()
{
    GetObject().SetActive(AreaTipManager::GetAreaTipEnable());
}

void AreaMiniMapItem::OnUpdate()
{
    const int seen = SeenArea();
    for (std::size_t i = 0; i < areaImageArray.size(); ++i) {
        areaImageArray[i]->SetActive(static_cast<int>(i) + 1 == seen);
    }
}

void AreaMapPanel::Describe(engine::Type<AreaMapPanel>& type)
{
    type.Base<engine::Component>();
    type.Field("areaImageArray", &AreaMapPanel::areaImageArray);
}

void AreaMapPanel::OnStart()
{
    for (const auto& highlight : areaImageArray) {
        highlight->SetAlpha(0);
    }
}

void AreaMapPanel::OnUpdate()
{
    constexpr float Appear = 0.1f, Stay = 0.5f, Vanish = 0.3f; // seconds
    const int seen = SeenArea();
    if (std::exchange(preIndex, seen) == seen) {
        return;
    }
    const auto& highlight = areaImageArray.at(static_cast<std::size_t>(seen - 1));
    engine::KillTweens(highlight);
    engine::Sequence()
        .Then(engine::FadeTo(highlight, 1, Appear))
        .Pause(Stay)
        .Then(engine::FadeTo(highlight, 0, Vanish));
}

} // namespace vistoro
