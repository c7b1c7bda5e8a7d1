#pragma once

#include "core/ScreenNamed.h"
#include "core/ViewMgr.h"
#include "engine/ui/Button.h"
#include "level/LevelManager.h"
#include "modes/MainLevel.h"
#include "support/GameApp.h"

namespace vistoro::test {

/// The game of a player who is at home and has had the first lesson. Levels of the map that
/// ships with the game can be opened and left.
class LevelApp : public GameApp {
protected:
    void BeginAtHome()
    {
        WriteData(
            "GameGlobalData/LocalData.json", R"({ "_isFirstEnterTheGame": false, "_havePassedNoviceGuidance": true })");
        Start();
        ASSERT_TRUE(StepToHome());
    }
    void Open(LevelAndUIBase& shell)
    {
        ASSERT_TRUE(shell.OpenLevel({}, {}));
        ASSERT_TRUE(StepTo(LevelManager::ELoadType::Loaded));
        Step(60); // the screen has slid in
    }
    void Leave()
    {
        LevelManager::Instance()->UnLoadCurrentLevelAndUi();
        ASSERT_TRUE(StepTo(LevelManager::ELoadType::NoLoad));
    }
    bool StepTo(LevelManager::ELoadType state)
    {
        constexpr double Patience = 60; // seconds: a busy machine unpacks a picture slowly
        return app->StepUntil([state] { return LevelManager::LoadType() == state; }, Patience);
    }
    /// Takes the coins that this screen offers, with a finger that is too quick.
    void Claim(const char* view)
    {
        const engine::TypeInfo& screen = ScreenNamed(view);
        ASSERT_TRUE(app->StepUntil([&] { return ViewMgr::Instance()->IsViewShow(screen); }, 30));
        const auto button = ViewMgr::Instance()->GetView(screen)->GetObject().Find("Safe/CoinClaim/Claim");
        ASSERT_TRUE(app->StepUntil([&] { return button->IsActiveInTree(); }, 30));
        button->GetComponent<engine::Button>()->Press();
        button->GetComponent<engine::Button>()->Press();
    }
    /// Puts a file where its download would: `source` is its place on the content server.
    static void Deliver(const LevelIndependentAssets& file, const std::string& source)
    {
        const std::filesystem::path place = file.LocalPath();
        std::filesystem::create_directories(place.parent_path());
        std::filesystem::copy_file(std::filesystem::path(engine::test::NetworkFolder()) / source, place);
    }
    static MainLevel& Map() { return *MainLevel::GetMainLevel("hawaii", EMainType::Free); }
};

} // namespace vistoro::test
