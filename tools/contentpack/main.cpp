// Turns the sources below assets/ and maps/ into what the game loads: see Help.

#include "Game.h"
#include "contentpack/Cache.h"
#include "contentpack/ChallengeFiles.h"
#include "contentpack/Content.h"
#include "contentpack/ContentCheck.h"
#include "contentpack/EventsFiles.h"
#include "contentpack/LevelFiles.h"
#include "contentpack/NetworkFolder.h"
#include "contentpack/WhereIsFiles.h"
#include "data/MainConfige.h"
#include "engine/app/EngineTypes.h"
#include "engine/json/JsonConvert.h"
#include "engine/types/Failure.h"
#include "showcase/ShowcaseTypes.h"

#include <algorithm>
#include <cstdio>

namespace fs = std::filesystem;

namespace {

constexpr const char* Help =
    R"(Turns sources into what the game loads. Mistakes are printed with file and line, and leave the old content in place.

For the build:
  contentpack ASSETS CONTENT                 packs everything that has changed
  contentpack --check ASSETS                 only looks for mistakes
  contentpack network ASSETS FOLDER [NAME]   the files of all places, or of one, as a content server has them

For whoever draws a place (PLACE is its folder, such as maps/hawaii):
  contentpack draw PLACE FILE.png [WIDTH]    its picture, so many pixels wide (900)
  contentpack draw PLACE FILE.png WIDTH X Y W H   a part of it, in the picture's units
  contentpack pieces PLACE FILE.png          everything there is to draw with
  contentpack level PLACE FOLDER             all files of its levels
)";

/// New content next to the old one until it has proved sound.
class Draft {
public:
    explicit Draft(const fs::path& goal) : folder(goal.string() + ".new")
    {
        fs::remove_all(folder); // of a run that was broken off
        fs::create_directories(folder);
    }
    ~Draft()
    {
        std::error_code ignored;
        fs::remove_all(folder, ignored);
    }
    /// The catalogue moves last, so a game that starts in between finds the files it lists.
    void MoveTo(const fs::path& goal) const
    {
        fs::create_directories(goal);
        const std::string last = "catalogue.json";
        std::vector<fs::path> files;
        for (const fs::directory_entry& entry : fs::recursive_directory_iterator(folder)) {
            if (entry.is_regular_file() && entry.path().filename() != last) {
                files.push_back(entry.path().lexically_relative(folder));
            }
        }
        for (const fs::path& file : files) {
            fs::create_directories((goal / file).parent_path());
            fs::rename(folder / file, goal / file);
        }
        fs::rename(folder / last, goal / last);
    }

    const fs::path folder;
};

/// Everything below the sources and the places beside them, folders included: a folder
/// changes when something joins or leaves it.
std::vector<fs::path> AllSources(const fs::path& sources)
{
    std::vector<fs::path> all;
    for (const fs::path& folder : { fs::absolute(sources), fs::absolute(sources).parent_path() / "maps" }) {
        if (fs::exists(folder)) {
            all.push_back(folder);
            for (const fs::directory_entry& entry : fs::recursive_directory_iterator(folder)) {
                if (entry.exists()) { // an editor marks what it has open with a link to nothing
                    all.push_back(entry.path());
                }
            }
        }
    }
    return all;
}

/// Whether the content is newer than the tool and everything it was made of.
bool IsUpToDate(const fs::path& sources, const fs::path& goal)
{
    std::error_code missing;
    const fs::file_time_type made = fs::last_write_time(goal / "catalogue.json", missing);
    const std::vector<fs::path> all = AllSources(sources);
    return !missing && fs::last_write_time("/proc/self/exe") <= made
        && std::all_of(all.begin(), all.end(), [&](const fs::path& file) { return fs::last_write_time(file) <= made; });
}

/// Tells the build what decides about this file and those beside it.
void WriteDependencies(const fs::path& sources, const fs::path& made)
{
    std::string list = fs::absolute(made).string() + ":";
    for (const fs::path& file : AllSources(sources)) {
        list += " \\\n  ";
        for (const char c : file.string()) {
            list += c == ' ' ? std::string("\\ ") : std::string(1, c);
        }
    }
    list += '\n';
    contentpack::WriteFile(
        fs::path(made).replace_extension(".d"), { reinterpret_cast<const std::uint8_t*>(list.data()), list.size() });
}

int Pack(const fs::path& sources, const fs::path& goal, bool onlyChecks)
{
    if (!onlyChecks && IsUpToDate(sources, goal)) {
        return 0;
    }
    // Beside the build folders, so that all of them share it.
    const contentpack::Cache cache(fs::absolute(sources).parent_path() / "build" / "content-cache");
    const contentpack::Content content(sources, cache);
    const Draft draft(goal);
    content.Write(draft.folder);
    const std::vector<std::string> mistakes = contentpack::CheckContent(draft.folder);
    for (const std::string& mistake : mistakes) {
        std::fprintf(stderr, "%s\n", mistake.c_str());
    }
    if (!mistakes.empty()) {
        std::fprintf(stderr, "%zu mistake%s in the content\n", mistakes.size(), mistakes.size() == 1 ? "" : "s");
        return 1;
    }
    if (!onlyChecks) {
        draft.MoveTo(goal);
        WriteDependencies(sources, goal / "catalogue.json");
        cache.ForgetOld();
    }
    return 0;
}

/// `only`: one place instead of all.
void PackNetwork(const fs::path& sources, const fs::path& goal, const std::string& only)
{
    const fs::file_time_type begun = fs::file_time_type::clock::now();
    const fs::path data = sources / "data";
    const auto read = [&](const char* list) { return contentpack::ReadJson(data / list).Print(); };
    const auto key = static_cast<std::uint8_t>(contentpack::ReadJson(data / "BundleKeys.json")["HKey"].ToInteger());
    const contentpack::Cache cache(fs::absolute(sources).parent_path() / "build" / "content-cache");
    const contentpack::Places places(sources.parent_path() / "maps", cache, only);
    std::vector<vistoro::LevelData> maps;
    for (const char* list : { "LevelConfigs/normal", "LevelConfigs/premium" }) {
        const auto part = engine::FromJson<vistoro::MainConfige>(read(list), engine::JsonFlavour::Record);
        maps.insert(maps.end(), part.LevelsData().begin(), part.LevelsData().end());
    }
    contentpack::WriteNetworkFolder(maps, places, goal, key);
    contentpack::ChallengeFiles(places, cache, sources / "art" / "challenges")
        .Write(engine::FromJson<vistoro::ChallengeTypesLevelConfig>(
                   read("LevelConfigs/Challenge"), engine::JsonFlavour::Record),
            goal);
    contentpack::EventsFiles(places, cache, sources.parent_path() / "maps", sources.parent_path() / "maps" / "events")
        .Write(
            engine::FromJson<vistoro::EventsTypesLevelConfig>(read("LevelConfigs/Events"), engine::JsonFlavour::Record),
            goal);
    contentpack::WhereIsFiles(places, cache, sources.parent_path() / "maps" / "whereis")
        .Write(engine::FromJson<vistoro::WhereIsTypesLevelConfig>(
                   read("LevelConfigs/WhereIs"), engine::JsonFlavour::Record),
            goal);
    contentpack::WriteLevelLists(sources / "data" / "LevelConfigs", goal);
    if (only.empty()) { // what changes meanwhile has to be packed once more
        WriteDependencies(sources, goal / "complete");
        contentpack::WriteFile(goal / "complete", {});
        fs::last_write_time(goal / "complete", begun);
    }
}

/// For whoever draws a place.
void DrawPlace(std::vector<std::string> words)
{
    if (words[1].ends_with('/')) { // as shells complete it
        words[1].pop_back();
    }
    if (words[0] == "level") {
        const contentpack::LevelFiles level(words[1]);
        fs::create_directories(words.at(2));
        for (const std::string& mistake : level.Mistakes()) {
            std::fprintf(stderr, "%s\n", mistake.c_str());
        }
        for (const std::string& name : contentpack::LevelFiles::Names(fs::absolute(words[1]).filename())) {
            contentpack::WriteFile(fs::path(words[2]) / name, level.Make(name));
        }
        return;
    }
    if (words[0] == "pieces") {
        const contentpack::Place place(words[1], contentpack::Place::With::Pieces);
        contentpack::WriteFile(words.at(2), contentpack::DrawPieces(place, 0.8).EncodePng());
        return;
    }
    const contentpack::Place place(words[1]);
    const auto number = [&](std::size_t word, double otherwise) {
        return static_cast<float>(words.size() > word ? std::stod(words[word]) : otherwise);
    };
    const engine::Rect area { number(4, 0), number(5, 0), number(6, contentpack::Place::Width),
        number(7, contentpack::Place::Height) };
    const contentpack::PlacePicture picture(place);
    const double scale = number(3, 900) / area.width;
    contentpack::WriteFile(
        words.at(2), picture.Draw(area, scale, contentpack::PlacePicture::With::Everything).EncodePng());
}

} // namespace

int main(int count, char** arguments)
{
    const std::vector<std::string> words(arguments + 1, arguments + count);
    const std::string command = words.empty() ? "" : words[0];
    const bool draws = command == "draw" || command == "pieces" || command == "level";
    if (command == "--help" || words.size() < 2 || (words.size() < 3 && (draws || command == "network"))) {
        std::fputs(Help, command == "--help" ? stdout : stderr);
        return command == "--help" ? 0 : 2;
    }
    try {
        if (draws) {
            DrawPlace(words);
            return 0;
        }
        if (command == "network") {
            PackNetwork(words[1], words[2], words.size() > 3 ? words[3] : "");
            return 0;
        }
        vistoro::RegisterGameTypes();
        showcase::RegisterShowcaseTypes();
        return command == "--check" ? Pack(words[1], fs::temp_directory_path() / "vistoro-content", true)
                                    : Pack(words[0], words[1], false);
    } catch (...) {
        std::fprintf(stderr, "%s\n", engine::DescribeFailure(std::current_exception()).c_str());
        return 1;
    }
}
