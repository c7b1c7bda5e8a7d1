#include "level/IdleHint.h"

#include "core/CoreEvents.h"
#include "core/CoroutineTools.h"
#include "core/EventMgr.h"
#include "data/GameConfig.h"
#include "data/PropertyHintAnimationConfig.h"
#include "level/LevelEvents.h"
#include "level/LevelViewBase.h"

namespace vistoro {

void IdleHint::Listen()
{
    EventMgr::Instance().AddListener<PropertyHintRest>({ this, &IdleHint::OnPlayerActed });
    EventMgr::Instance().AddListener<ViewChange>({ this, &IdleHint::OnViewChange });
}

void IdleHint::Start()
{
    if (GameConfig::GetConfig<PropertyHintAnimationConfig>()->open_function != 0) {
        CoroutineTools::Instance()->AddPerSecondUpdateFunction({ this, &IdleHint::OnSecond });
    }
}

void IdleHint::Stop()
{
    CoroutineTools::Instance()->RemovePerSecondUpdateFunction({ this, &IdleHint::OnSecond });
    idleSeconds = 0;
}

void IdleHint::OnPlayerActed(const PropertyHintRest&)
{
    idleSeconds = 0;
    Start();
}

void IdleHint::OnViewChange(const ViewChange& event)
{
    isLevelOnTop = dynamic_cast<const LevelViewBase*>(event.topShowView.Get()) != nullptr;
}

void IdleHint::OnSecond()
{
    if (isLevelOnTop && ++idleSeconds >= GameConfig::GetConfig<PropertyHintAnimationConfig>()->need_time) {
        EventMgr::Instance().Raise(ShowPropertyHint());
        Stop();
    }
}

} // namespace vistoro
