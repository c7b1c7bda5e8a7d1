#pragma once

#include "engine/app/App.h"
#include "engine/json/Json.h"
#include "engine/types/DateTime.h"
#include "engine/types/Vector.h"
#include "player/Hand.h"

#include <filesystem>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace player {

/// One line of a script, cut into words. A text in quotes is one word.
struct Line {
    int number = 0;
    std::string text;
    std::vector<std::string> words;
};

/// Plays the game from a script, frame by frame. The program starts with the first
/// command that needs it; `size`, `data`, `time` and the like come before.
class PlayScript {
public:
    PlayScript(const std::filesystem::path& script, std::filesystem::path outFolder);
    ~PlayScript();

    /// True when every line held; otherwise it has said which did not, and why.
    bool Play();

    static const char* Help();

private:
    void Execute(const Line& line);
    bool ExecuteSetting(const Line& line); ///< one of those before the first frame
    void ExecuteExpect(const Line& line);
    void Start();
    void Restart(); ///< on the same data
    void Step(int frames = 1, double patience = 1); ///< seconds that a frame waits for loads
    void StepSeconds(double seconds);
    bool StepUntil(const std::function<bool()>& condition, double limitSeconds);
    bool ExecuteLevel(const Line& line); ///< one of those that play a level
    engine::Vector2 Place(const std::vector<std::string>& words, std::size_t first) const;
    void SavePicture(const std::string& name) const;
    void SaveText(const std::string& name, const std::string& text) const;
    void ReportFailure(const Line& line, const std::string& reason);

    std::vector<Line> lines;
    std::filesystem::path outFolder, ownData;
    bool hasAds = true, hasConsent = true;
    engine::AppOptions options;
    std::vector<std::pair<std::string, std::string>> settings; // for after the start
    std::optional<engine::DateTime> time; // none: the system's
    std::vector<std::pair<std::string, std::string>> writtenFiles; // for before it: name, text
    std::map<std::string, engine::Json> remoteSections;
    std::unique_ptr<engine::App> app;
    Hand hand { [this] { Step(); } };
    std::vector<double> frameTimes; // milliseconds

    struct LogKeeper;
    std::unique_ptr<LogKeeper> log;
};

} // namespace player
