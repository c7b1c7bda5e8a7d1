#include "core/GameForegroundCheck.h"

#include "core/CoreEvents.h"
#include "core/EventMgr.h"
#include "engine/types/Type.h"

namespace vistoro {

void GameForegroundCheck::Describe(engine::Type<GameForegroundCheck>& type)
{
    type.Base<ComponentSingletonBase>();
    type.Attribute(ComponentSingletonAttribute(EComponentSingletonType::CreateOnNewSceneObject));
}

void GameForegroundCheck::OnCreate()
{
    ComponentSingleton::OnCreate();
    const engine::Callback<void(bool)> focus(this, &GameForegroundCheck::OnApplicationFocus);
    const engine::Callback<void(bool)> pause(this, &GameForegroundCheck::OnApplicationPause);
    engine::App::OnFocus([focus](bool hasFocus) { focus(hasFocus); });
    engine::App::OnPause([pause](bool isPaused) { pause(isPaused); });
}

void GameForegroundCheck::OnStart()
{
    hasFocus = true;
    isPause = false;
}

void GameForegroundCheck::OnApplicationFocus(bool hasItNow)
{
    hasFocus = hasItNow;
    RaiseInForeground();
}

void GameForegroundCheck::OnApplicationPause(bool isItNow)
{
    isPause = isItNow;
    RaiseInForeground();
}

void GameForegroundCheck::RaiseInForeground() const
{
    if (IsForeground()) {
        EventMgr::Instance().Raise(GameForegroundEvent());
    }
}

} // namespace vistoro
