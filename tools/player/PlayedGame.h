#pragma once

#include "engine/app/App.h"
#include "engine/json/Json.h"
#include "engine/types/DateTime.h"
#include "engine/types/Vector.h"
#include "player/Hand.h"

#include <cstdint>
#include <filesystem>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace player {

class KeptLog;

/// What a script says before the first frame. All but the files holds again after a restart.
struct GameSetup {
    engine::Vector2 windowSize { 540, 960 };
    std::string dataFolder; ///< empty: a new one, gone with the play
    std::string firstScene; ///< empty: the game's
    std::string language; ///< of the phone; empty: this machine's
    std::optional<engine::DateTime> time; ///< none: this machine's
    std::optional<std::uint64_t> seed;
    bool hasAds = true;
    bool hasConsent = true; ///< false: the player is still to be asked
    bool drawsEachFrame = false; ///< drawing takes most of the time here
    std::map<std::string, std::string> files; ///< below the data folder, by path
    std::map<std::string, engine::Json> remote; ///< sections of the remote configuration
};

/// The game under a script: stepped by hand, and as often ended and begun anew as the script wants.
class PlayedGame {
public:
    explicit PlayedGame(std::filesystem::path outFolder);
    ~PlayedGame();

    GameSetup setup;
    const Hand hand { [this] { Step(); } };

    bool IsRunning() const { return app != nullptr; }
    void Start();
    void Restart(); ///< on the same data; nobody gets to save anything

    void Step(int frames = 1, double patience = 1); ///< seconds that a frame waits for loads
    void StepSeconds(double seconds);
    bool StepUntil(const std::function<bool()>& condition, double limitSeconds);

    void SetLanguage(const std::string& code); ///< of the phone, while the game runs
    engine::Vector2 Place(float x, float y) const; ///< of a pixel as scripts count them, from the upper left

    KeptLog& Log() const { return *log; } ///< since the last start
    const std::vector<double>& FrameTimes() const { return frameTimes; } ///< milliseconds
    void SavePicture(const std::string& name) const;
    void SaveText(const std::string& name, const std::string& text) const;

private:
    engine::AppOptions Options();
    void Prepare(); ///< just before the first scene, which may look at all of it

    std::filesystem::path outFolder, ownData;
    std::unique_ptr<KeptLog> log;
    std::unique_ptr<engine::App> app;
    std::vector<double> frameTimes;
};

} // namespace player
