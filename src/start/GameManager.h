#pragma once

#include "core/ComponentSingleton.h"
#include "core/GameTypes.h"
#include "engine/types/Vector.h"
#include "modes/challenge/ChallengeTypeItemData.h"

#include <optional>

namespace engine {
class Camera;
class Sprite;
class Template;
} // namespace engine

namespace vistoro {

struct OnMainUIOnShowEvent;
struct ViewChange;

/// Starts the game. When the game's scene appears it wakes the managers in a fixed
/// order, since each needs those before it; read `OnCreate` and `OnStart` as the list.
/// `SplashView` waits meanwhile and then shows the first screen.
class GameManager : public ComponentSingleton<GameManager> {
public:
    static void Describe(engine::Type<GameManager>& type);

    /// There was progress on this device when the program started.
    bool IsOldPlayer = false;

    static void RequestNotification(); ///< asks the player to allow notifications

    void OnCreate() override;
    void OnStart() override;

private:
    void StartManagers();
    void GameLaunchBeforeFirebase();
    void GameLaunchAfterFirebase();
    void OnHomeShown(const OnMainUIOnShowEvent&);
    void OnViewChange(const ViewChange&);
    engine::Task<> CheckNetConnection();

    engine::Ref<engine::Camera> mainCamera; ///< of the pictures; outlives every scene
    engine::Ref<engine::Template> balloonEffect;
    std::vector<ChallengeTypeItemData> challengeTypeItemDatas;

    std::optional<bool> isNetConnection; ///< as last told; none before the first check
    engine::Seconds delay { 10 }; ///< between two checks
};

} // namespace vistoro
