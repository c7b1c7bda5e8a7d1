#include "level/IdleHint.h"

#include "core/CoroutineTools.h"
#include "core/EventMgr.h"
#include "data/GameConfig.h"
#include "data/PropertyHintAnimationConfig.h"
#include "level/LevelEvents.h"
#include "widgets/LevelScreen.h"

namespace vistoro {

void IdleHint::Listen()
{
    EventMgr::Instance().AddListener<PropertyHintRest>({ this, &IdleHint::OnPlayerActed });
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

void IdleHint::OnSecond()
{
    if (LevelScreen::IsWatched() && ++idleSeconds >= GameConfig::GetConfig<PropertyHintAnimationConfig>()->need_time) {
        EventMgr::Instance().Raise(ShowPropertyHint());
        Stop();
    }
}

} // namespace vistoro
