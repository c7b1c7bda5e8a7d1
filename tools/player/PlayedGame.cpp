#include "player/PlayedGame.h"

#include "Game.h"
#include "core/ILUtil.h"
#include "engine/app/Clock.h"
#include "engine/app/Random.h"
#include "engine/async/MainThread.h"
#include "engine/device/Device.h"
#include "engine/render/Painter.h"
#include "engine/storage/Files.h"
#include "engine/text/Texts.h"
#include "player/KeptLog.h"
#include "sdk/outside/LocalAdsMediation.h"
#include "sdk/outside/LocalCloudBackend.h"

#include <algorithm>
#include <chrono>
#include <cstdlib>
#include <fstream>

namespace player {

using namespace engine;

namespace {

constexpr const char* LogFile = "log.txt";

/// The game asks the device; a scene without the game has only the texts.
void SetPhoneLanguage(const std::string& code)
{
    const std::size_t line = code.find('-');
    Device::Facts().language = code.substr(0, line);
    Device::Facts().region = line == code.npos ? "" : code.substr(line + 1);
    Texts::SetLanguage(code);
}

} // namespace

PlayedGame::PlayedGame(std::filesystem::path outFolder) : outFolder(std::move(outFolder))
{
    Log::SetPrinting(false); // the terminal is for what the script says
    SaveText(LogFile, ""); // an earlier play's goes
    log = std::make_unique<KeptLog>(this->outFolder / LogFile);
}

PlayedGame::~PlayedGame()
{
    app.reset();
    if (!ownData.empty()) {
        std::filesystem::remove_all(ownData);
    }
}

AppOptions PlayedGame::Options()
{
    AppOptions options = vistoro::GameOptions();
    options.hasWindow = false;
    options.drawsEachFrame = setup.drawsEachFrame;
    options.windowSize = setup.windowSize;
    options.dataFolder = setup.dataFolder;
    options.firstScene = setup.firstScene.empty() ? options.firstScene : setup.firstScene;
    options.beforeFirstScene = [this, before = options.beforeFirstScene] {
        Prepare();
        if (before) {
            before();
        }
    };
    return options;
}

void PlayedGame::Start()
{
    if (setup.dataFolder.empty()) {
        std::string pattern = (std::filesystem::temp_directory_path() / "vistoro-play-XXXXXX").string();
        ownData = mkdtemp(pattern.data());
        setup.dataFolder = ownData.string();
    }
    for (const auto& [path, text] : std::exchange(setup.files, {})) {
        Files::Write(setup.dataFolder + "/" + path, text);
    }
    const std::string consent = setup.dataFolder + "/Outside/consent.json";
    if (setup.hasConsent && !std::filesystem::exists(consent)) {
        Files::Write(consent, R"({ "purposes": "11111111111" })"); // as who has agreed before
    }
    app = std::make_unique<App>(Options());
    Step();
}

void PlayedGame::Prepare()
{
    for (const auto& [name, section] : setup.remote) {
        Talvo::LocalCloudBackend::Instance().settings.remoteValues.Set(name, section.Print());
    }
    if (!setup.hasAds) {
        Talvo::LocalAdsMediation::Instance().settings.isStarting = false;
    }
    if (setup.time) {
        Calendar::Set(*setup.time);
    }
    if (setup.seed) {
        Random::SetSeed(*setup.seed);
    }
    if (!setup.language.empty()) {
        SetPhoneLanguage(setup.language);
    }
}

void PlayedGame::Restart()
{
    setup.time = setup.time ? Calendar::Now() : setup.time; // it goes on from there
    app.reset();
    log = std::make_unique<KeptLog>(outFolder / LogFile);
    Start();
}

void PlayedGame::Step(int frames, double patience)
{
    using Clock = std::chrono::steady_clock;
    for (; frames > 0; --frames) {
        // Loading takes real time, which a live game has and fast stepping has not.
        OutsideWork::WaitForEnd(patience);
        const auto start = Clock::now();
        app->Step(Hand::FrameLength);
        frameTimes.push_back(std::chrono::duration<double, std::milli>(Clock::now() - start).count());
    }
}

void PlayedGame::StepSeconds(double seconds)
{
    Step(std::max(1, static_cast<int>(seconds / Hand::FrameLength + 0.5)));
}

bool PlayedGame::StepUntil(const std::function<bool()>& condition, double limitSeconds)
{
    for (double passed = 0; passed <= limitSeconds; passed += Hand::FrameLength) {
        if (condition()) {
            return true;
        }
        Step(1, Hand::FrameLength);
    }
    return condition();
}

void PlayedGame::SetLanguage(const std::string& code)
{
    SetPhoneLanguage(code);
    vistoro::ILUtil::InitGameLanguage();
}

Vector2 PlayedGame::Place(float x, float y) const
{
    return { x, setup.windowSize.y - y };
}

void PlayedGame::SavePicture(const std::string& name) const
{
    app->Draw();
    const std::vector<std::uint8_t> png = Painter::Capture().EncodePng();
    SaveText(name, std::string(png.begin(), png.end()));
}

void PlayedGame::SaveText(const std::string& name, const std::string& text) const
{
    const std::filesystem::path path = outFolder / name;
    std::filesystem::create_directories(path.parent_path());
    std::ofstream file(path, std::ios::binary);
    file << text;
    if (!file.flush()) {
        throw FileFailure("cannot write '" + path.string() + "'");
    }
}

} // namespace player
