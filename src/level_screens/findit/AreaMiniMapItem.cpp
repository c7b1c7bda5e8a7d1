#include "level_screens/findit/AreaMiniMapItem.h"

#include "engine/render/Camera.h"
#include "engine/types/Type.h"
#include "level/LevelManager.h"
#include "level/findit/FinditLevelAndUI.h"
#include "props/AreaTipManager.h"

namespace vistoro {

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
    const auto level = LevelManager::Instance()->ConvertActiveLevelViewBase<FinditLevelAndUI>();
    const engine::Vector2 eye = engine::Camera::Main()->GetTransform().Position().XY();
    const int seen = level->MapLevel()->Areas().GetAreaNum(eye);
    for (std::size_t i = 0; i < areaImageArray.size(); ++i) {
        areaImageArray[i]->SetActive(static_cast<int>(i) + 1 == seen);
    }
}

} // namespace vistoro
