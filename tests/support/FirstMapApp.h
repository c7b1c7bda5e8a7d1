#pragma once

#include "core/ScreenNamed.h"
#include "core/ViewMgr.h"
#include "data/GameConfig.h"
#include "data/NewRadarConfig.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "level/InteractionItem.h"
#include "level/LevelManager.h"
#include "level/MapLevelBase.h"
#include "support/GameApp.h"

namespace vistoro::test {

/// A new player who has had the very first lesson and goes straight into the first map. Its
/// props come there one after the other, so that their tests begin here.
class FirstMapApp : public GameApp {
protected:
    /// The game runs; what the remote configuration says may still be changed.
    void Begin()
    {
        WriteData("GameGlobalData/LocalData.json", R"({ "_havePassedNoviceGuidance": true })");
        Start();
        GameConfig::GetConfig<NewRadarConfig>()->open_magnifiers_guide = false;
    }
    void EnterMap()
    {
        const auto isPlaying = [] {
            return LevelManager::InstanceExists() && LevelManager::LoadType() == LevelManager::ELoadType::Loaded;
        };
        ASSERT_TRUE(app->StepUntil(isPlaying, 30));
        Step(30);
    }

    static MapLevelBase& Level() { return *LevelManager::Instance()->ActiveLevelViewBase()->MapLevelBase(); }
    void Find(const engine::Ref<engine::Object>& item)
    {
        item->FindComponent<InteractionItem>()->ShowEffect();
        Step(90);
    }
    void FindAny() { Find(Level().ItemsInReach().front()); }

    static bool IsShown(std::string_view view) { return ViewMgr::Instance()->IsViewShow(ScreenNamed(view)); }
    /// Waits until the view's button reacts, then presses it.
    bool Tap(std::string_view view, std::string_view name)
    {
        const auto find = [&]() -> engine::Ref<engine::Button> {
            const engine::Ref<ViewBase> shown =
                IsShown(view) ? ViewMgr::Instance()->GetView(ScreenNamed(view)) : nullptr;
            if (!shown || shown->PlayAniamtion() || !shown->ViewCanvasGroup()->IsInteractable()) {
                return {};
            }
            for (const auto& each : shown->GetObject().FindComponents<engine::Button>()) {
                if (each->GetObject().Name() == name && each->IsRunning() && each->IsInteractable()) {
                    return each;
                }
            }
            return {};
        };
        if (!app->StepUntil([&] { return static_cast<bool>(find()); }, 10)) {
            return false;
        }
        find()->Press();
        return true;
    }
};

} // namespace vistoro::test
