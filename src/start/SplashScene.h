#pragma once

#include "engine/scene/Component.h"

namespace vistoro {

/// The first thing that runs: it loads the game's scene, and tries again until that works.
class SplashScene : public engine::Component {
public:
    static void Describe(engine::Type<SplashScene>& type);
    void OnStart() override;

private:
    static engine::Task<> LoadGameScene(engine::Ref<SplashScene> splash);

    std::string gameScene = "Game"; ///< its address
};

} // namespace vistoro
