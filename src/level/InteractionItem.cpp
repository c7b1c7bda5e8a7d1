#include "level/InteractionItem.h"

#include "core/EventMgr.h"
#include "engine/types/Type.h"
#include "level/LevelEvents.h"
#include "level/LevelManager.h"
#include "level/MapLevelBase.h"
#include "widgets/VibrationController.h"

namespace vistoro {

void InteractionItem::Describe(engine::Type<InteractionItem>& type)
{
    type.Base<engine::Component>();
    type.Field("interactionEffect", &InteractionItem::interactionEffect);
}

void InteractionItem::ShowEffect()
{
    EventMgr::Instance().Raise(PropertyHintRest());
    const engine::Action clicked = clickedAction; // the find may destroy this
    const auto& shell = LevelManager::Instance()->ActiveLevelViewBase();
    if (LevelManager::LoadType() == LevelManager::ELoadType::Loaded && shell) {
        shell->MapLevelBase()->FindItem(engine::Ref<engine::Object>(&GetObject()));
        VibrationController::Vibration();
    }
    clicked();
}

} // namespace vistoro
