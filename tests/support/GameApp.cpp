#include "support/GameApp.h"

#include "Game.h"
#include "core/ViewMgr.h"
#include "engine/storage/Files.h"
#include "home/BackgroundView.h"

#include <fstream>
#include <sstream>

namespace vistoro::test {

GameApp::GameApp()
{
    app.reset(); // an empty program so far
    options = GameOptions();
    options.dataFolder = dataFolder.string();
    options.contentFolder = engine::test::ContentFolder();
    options.hasWindow = false;
    options.draws = false;
}

void GameApp::Start()
{
    app.reset();
    const std::string localData = "GameGlobalData/LocalData.json";
    if (!isNewPlayer && !std::filesystem::exists(dataFolder / localData)) {
        WriteData(localData, R"({ "_isFirstEnterTheGame": false })");
    }
    app = std::make_unique<engine::App>(options);
    Step();
}

bool GameApp::StepToHome(double limitSeconds)
{
    const auto isHome = [] { return ViewMgr::InstanceExists() && ViewMgr::Instance()->IsViewShow<BackgroundView>(); };
    return app->StepUntil(isHome, limitSeconds);
}

std::vector<std::string> GameApp::TakeFaults()
{
    std::vector<std::string> faults = TakeComplaints();
    std::erase_if(faults, [](const std::string& line) { return line.find("view cache finish!!!") != line.npos; });
    return faults;
}

void GameApp::WriteData(const std::string& path, const std::string& text) const
{
    const std::filesystem::path file = dataFolder / path;
    std::filesystem::create_directories(file.parent_path());
    std::ofstream(file) << text;
}

std::string GameApp::ReadData(const std::string& path) const
{
    engine::Files::FinishWriting();
    std::stringstream text;
    text << std::ifstream(dataFolder / path).rdbuf();
    return text.str();
}

} // namespace vistoro::test
