#pragma once

#include "player/Command.h"
#include "player/PlayedGame.h"

#include <filesystem>
#include <string>
#include <vector>

namespace player {

/// Plays the game from a script, line by line; `Commands.cpp` has all that a line can say. The program starts
/// with the first command that needs it.
class PlayScript {
public:
    PlayScript(const std::filesystem::path& script, std::filesystem::path outFolder);

    /// True when every line held; otherwise it has said which did not, and why.
    bool Play();

    static std::string Help();

private:
    void Execute(const Line& line);
    void ReportFailure(const Line& line, const std::string& reason) const;

    std::vector<Line> lines;
    PlayedGame game;
};

} // namespace player
