#include "player/PlayScript.h"

#include "player/Commands.h"
#include "player/Finder.h"
#include "player/KeptLog.h"
#include "showcase/ShowcaseTypes.h"

#include <fmt/format.h>

#include <algorithm>
#include <fstream>

namespace player {

using namespace engine;

namespace {

/// Those of the same first word, for who got the rest wrong.
std::string FormsLike(const Line& line)
{
    std::string forms;
    for (const CommandGroup& group : AllCommands()) {
        for (const Command& command : group.commands) {
            if (command.form.substr(0, command.form.find(' ')) == line.words.front().text) {
                forms += fmt::format("\n    {}", command.form);
            }
        }
    }
    return forms;
}

} // namespace

std::string PlayScript::Help()
{
    std::string help = R"(Plays the game from a script, without a window, and takes pictures.
  tools/playtest SCRIPT [--out DIR]      DIR (.) gets the pictures and log.txt; tools/playtests has examples
One command a line; "#" begins a comment, and a text with spaces stands in quotes. X and Y are pixels from the upper
left, S is seconds. NAME is that of an object, with those above it where names repeat: "Dialog/Yes".
)";
    for (const CommandGroup& group : AllCommands()) {
        help += fmt::format("\n{}:\n", group.title);
        for (const Command& command : group.commands) {
            constexpr std::size_t Column = 32;
            std::string_view meaning = command.meaning;
            help += fmt::format("  {:{}}", command.form, Column - 2);
            for (std::size_t end; (end = meaning.find('\n')) != meaning.npos; meaning.remove_prefix(end + 1)) {
                help += fmt::format("{}\n{:{}}", meaning.substr(0, end), "", Column);
            }
            help += fmt::format("{}\n", meaning);
        }
    }
    return help;
}

PlayScript::PlayScript(const std::filesystem::path& script, std::filesystem::path outFolder)
    : game(std::move(outFolder))
{
    showcase::RegisterShowcaseTypes(); // a script may open those pages, which the game doesn't know
    std::ifstream file(script);
    if (!file) {
        throw FileNotFound("there is no script '" + script.string() + "'");
    }
    std::string text;
    for (int number = 1; std::getline(file, text); ++number) {
        if (Line line(text, number); !line.words.empty()) {
            lines.push_back(std::move(line));
        }
    }
    game.setup.drawsEachFrame =
        std::ranges::any_of(lines, [](const Line& line) { return line.words.front().text == "frames"; });
}

bool PlayScript::Play()
{
    for (const Line& line : lines) {
        try {
            Execute(line);
        } catch (const std::exception& failure) {
            ReportFailure(line, failure.what());
            return false;
        }
    }
    return true;
}

void PlayScript::Execute(const Line& line)
{
    for (const CommandGroup& group : AllCommands()) {
        for (const Command& command : group.commands) {
            const std::optional<Values> values = ValuesOf(command.form, line);
            if (!values) {
                continue;
            }
            if (group.when == CommandGroup::BeforeStart && game.IsRunning()) {
                throw InvalidOperation("this comes before the first frame");
            }
            if (group.when == CommandGroup::Playing && !game.IsRunning()) {
                game.Start();
            }
            command.run(game, *values);
            return;
        }
    }
    const std::string forms = FormsLike(line);
    throw FormatFailure(forms.empty() ? "there is no such command" : "it is written so:" + forms);
}

void PlayScript::ReportFailure(const Line& line, const std::string& reason) const
{
    fmt::print(stderr, "\nLine {}: {}\n  {}\nThe last lines of the log:\n", line.number, line.written, reason);
    for (const std::string& text : game.Log().Last(15)) {
        fmt::print(stderr, "  {}\n", text);
    }
    if (game.IsRunning()) {
        game.SavePicture("failed.png");
        game.SaveText("failed-tree.txt", DescribeTree());
        fmt::print(stderr, "See failed.png, failed-tree.txt and log.txt beside the other pictures.\n");
    }
}

} // namespace player
