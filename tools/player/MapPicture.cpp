#include "player/MapPicture.h"

#include "core/ViewMgr.h"
#include "data/PlayerDataMgr.h"
#include "engine/anim/Tween.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/ui/Canvas.h"
#include "level/GameTouchManager.h"
#include "level/LevelManager.h"
#include "level/MapLevelBase.h"
#include "level/QueueTaskManager.h"
#include "player/LevelPlayer.h"
#include "widgets/EffecrManager.h"

#include <algorithm>

namespace player {

using namespace engine;

void OpenMapPicture(const Hand& hand, const std::string& map)
{
    const LevelPlayer player(hand);
    player.GoHome();
    // Who has passed a map finds all of it open.
    vistoro::PlayerDataMgr::Instance().ChangeTogether(
        [&](vistoro::PlayerData& data) { data.PassMap(vistoro::ELevelType::Find_It, map); });
    player.Open(map, "FindIt");
    player.ClosePopups();
    // Nobody speaks any more, and so nobody moves the camera.
    vistoro::QueueTaskManager::Instance().LockQueueTaskList(vistoro::QueueTaskScenesType::Normal);
    vistoro::GameTouchManager::Instance()->StopTouch();
    vistoro::EffecrManager::Instance()->HitEffect();
    vistoro::ViewMgr::Instance()->GetComponent<Canvas>()->SetEnabled(false);

    const Vector2 picture = vistoro::LevelManager::Instance()->ActiveLevelViewBase()->MapLevelBase()->FullSize();
    const Vector2 screen = Screen::Size();
    MoveCamera(picture / 2, std::max(picture.y, picture.x * screen.y / screen.x) / 2);
}

void MoveCamera(Vector2 position, float size)
{
    constexpr float Distance = -10;
    const Ref<Camera> camera = Camera::Main();
    if (!camera) {
        throw InvalidOperation("there is no level camera");
    }
    KillTweens(camera->GetTransform());
    camera->GetTransform().SetPosition({ position.x, position.y, Distance });
    camera->SetSize(size);
}

} // namespace player
