#include "support/GameApp.h"

#include "Game.h"
#include "core/MusicManager.h"
#include "core/ViewMgr.h"
#include "engine/app/Clock.h"
#include "engine/audio/AudioSource.h"
#include "engine/input/Keys.h"
#include "engine/net/WebRequest.h"
#include "engine/storage/Files.h"
#include "home/BackgroundView.h"
#include "sdk/TalvoSettings.h"
#include "sdk/outside/LocalAdsMediation.h"

#include <algorithm>
#include <fstream>
#include <sstream>

namespace vistoro::test {

namespace {

/// Everything waits but what the server has.
void HoldOtherDownloads(const std::string& address)
{
    engine::WebFaults::Hold("https://content");
    engine::WebFaults::Hold(address);
    engine::WebFaults::Delay(address + "auth/", 0);
    engine::WebFaults::Delay(address + "device/", 0);
    const std::filesystem::path folder = engine::test::NetworkFolder();
    for (const auto& file : std::filesystem::recursive_directory_iterator(folder)) {
        if (file.is_regular_file()) {
            engine::WebFaults::Delay(address + file.path().lexically_relative(folder).string(), 0);
        }
    }
}

} // namespace

GameApp::GameApp() : server(engine::test::NetworkFolder())
{
    app.reset(); // an empty program so far
    options = GameOptions();
    options.dataFolder = dataFolder.string();
    options.contentFolder = engine::test::ContentFolder();
    options.hasWindow = false;
    options.draws = false;
    WriteData("device.json", R"({ "memory": 8000 })"); // up to 3000 the game keeps no views ready
    WriteData("Outside/cloud.json", R"({ "userId": "local-player", "remoteValues": )" + server.RemoteValues() + " }");
}

GameApp::~GameApp()
{
    app.reset(); // while it can still download
    TakeOrdinaryWarnings();
}

void GameApp::Start()
{
    app.reset();
    const std::string localData = "GameGlobalData/LocalData.json";
    if (!isNewPlayer && !std::filesystem::exists(dataFolder / localData)) {
        WriteData(localData, R"({ "_isFirstEnterTheGame": false })");
    }
    if (!asksForConsent) {
        WriteData("Outside/consent.json", R"({ "purposes": "11111111111" })");
    }
    WriteData("Outside/ads.json",
        servesAds ? R"({ "loadSeconds": 0.1, "filmSeconds": 1, "interstitialSeconds": 1, "closeSeconds": 0.3 })"
                  : R"({ "isStarting": false })");
    Run(options);
    Talvo::TalvoSettings::Instance().ZPVSetting.serviceUrl = server.Address();
    engine::Calendar::Set({ 2026, 12, 1, 12 }); // some maps open on a date
    HoldOtherDownloads(server.Address());
    Step();
}

bool GameApp::StepToHome(double limitSeconds)
{
    const auto isHome = [] { return ViewMgr::InstanceExists() && ViewMgr::Instance()->IsViewShow<BackgroundView>(); };
    return app->StepUntil(isHome, limitSeconds);
}

bool GameApp::SeeFilm()
{
    const auto isOpen = [] { return Talvo::LocalAdsMediation::Instance().IsFilmOpen(); };
    return app->StepUntil(isOpen, 10) && app->StepUntil([&] { return !isOpen(); }, 10);
}

bool GameApp::LeaveFilm()
{
    Talvo::LocalAdsMediation& ads = Talvo::LocalAdsMediation::Instance();
    if (!app->StepUntil([&] { return ads.IsFilmOpen(); }, 10)) {
        return false;
    }
    Step(30);
    engine::Keys::ScriptPress(engine::Key::Back);
    Step();
    return !ads.IsFilmOpen();
}

bool GameApp::IsHeard(std::string_view sound)
{
    const auto sources = MusicManager::Instance()->GetObject().FindComponents<engine::AudioSource>();
    return std::ranges::any_of(
        sources, [&](const auto& source) { return source->IsPlaying() && source->Clip()->Name() == sound; });
}

void GameApp::TakeOrdinaryWarnings()
{
    for (const char* part : { "view cache finish!!!", "下载完成", "[Texture2D] UnloadAllTexture2D" }) {
        Complained(part);
    }
}

std::vector<std::string> GameApp::TakeFaults()
{
    TakeOrdinaryWarnings();
    return TakeComplaints();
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
