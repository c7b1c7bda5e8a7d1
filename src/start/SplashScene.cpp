#include "start/SplashScene.h"

#include "engine/app/Clock.h"
#include "engine/app/Log.h"
#include "engine/scene/Scenes.h"
#include "engine/types/Format.h"
#include "engine/types/Type.h"

namespace vistoro {

void SplashScene::Describe(engine::Type<SplashScene>& type)
{
    type.Base<engine::Component>();
    type.Field("gameScene", &SplashScene::gameScene);
}

void SplashScene::OnStart()
{
    // It ends this component's own scene, so it does not belong to it.
    engine::Start(LoadGameScene(this));
}

engine::Task<> SplashScene::LoadGameScene(engine::Ref<SplashScene> splash)
{
    for (engine::Ref<engine::Scene> scene; !scene;) {
        engine::Log::Info(engine::Format("进入splash时间->{:.3f}", engine::Clock::Time()));
        engine::Task<engine::Ref<engine::Scene>> load = engine::Scenes::Load(splash->gameScene);
        scene = co_await load;
        if (!scene) {
            co_await engine::Frames(1); // the window stays alive however often it fails
        }
    }
}

} // namespace vistoro
