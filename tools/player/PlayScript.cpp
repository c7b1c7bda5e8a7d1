#include "player/PlayScript.h"

#include "Game.h"
#include "core/ILUtil.h"
#include "core/ScreenNamed.h"
#include "core/ViewMgr.h"
#include "data/SROptions.h"
#include "engine/app/Clock.h"
#include "engine/app/Log.h"
#include "engine/app/Random.h"
#include "engine/async/MainThread.h"
#include "engine/console/OptionsConsole.h"
#include "engine/device/Device.h"
#include "engine/input/Keys.h"
#include "engine/input/TextEntry.h"
#include "engine/input/Touches.h"
#include "engine/render/Painter.h"
#include "engine/render/Screen.h"
#include "engine/storage/Files.h"
#include "engine/text/Texts.h"
#include "engine/types/EnumNames.h"
#include "player/Finder.h"
#include "player/LevelPlayer.h"
#include "player/MapPicture.h"
#include "player/WildPlayer.h"
#include "sdk/outside/LocalAdsMediation.h"
#include "sdk/outside/LocalCloudBackend.h"
#include "sdk/outside/LocalConsentAgent.h"
#include "showcase/ShowcaseTypes.h"

#include <fmt/format.h>

#include <algorithm>
#include <chrono>
#include <cstdlib>
#include <fstream>
#include <mutex>

namespace player {

using namespace engine;

namespace {

constexpr double FrameLength = Hand::FrameLength;
constexpr double DefaultLimit = 20; // seconds that `until` waits

std::vector<std::string> CutWords(const std::string& text)
{
    std::vector<std::string> words;
    std::string word;
    bool isQuoted = false, hasWord = false;
    for (const char c : text) {
        if (c == '"') {
            isQuoted = !isQuoted;
            hasWord = true;
        } else if (c == '#' && !isQuoted && !hasWord) {
            break; // the rest is a comment
        } else if ((c == ' ' || c == '\t') && !isQuoted) {
            if (hasWord) {
                words.push_back(std::exchange(word, {}));
            }
            hasWord = false;
        } else {
            word += c;
            hasWord = true;
        }
    }
    if (hasWord) {
        words.push_back(word);
    }
    return words;
}

const std::string& Word(const Line& line, std::size_t index)
{
    if (index >= line.words.size()) {
        throw FormatFailure(fmt::format("'{}' needs more words", line.words.front()));
    }
    return line.words[index];
}

double Number(const std::string& word)
{
    char* end = nullptr;
    const double number = std::strtod(word.c_str(), &end);
    if (word.empty() || *end != 0) {
        throw FormatFailure(fmt::format("'{}' is no number", word));
    }
    return number;
}

bool IsNumber(const std::string& word)
{
    char* end = nullptr;
    std::strtod(word.c_str(), &end);
    return !word.empty() && *end == 0;
}

/// "true" and "3" are what they look like, everything else is a text.
Json OptionValue(const std::string& word)
{
    try {
        return Json::Parse(word);
    } catch (const FormatFailure&) {
        return word;
    }
}

/// The game asks the device; a scene without the game has only the texts.
void SetPhoneLanguage(const std::string& code)
{
    const std::size_t line = code.find('-');
    Device::Facts().language = code.substr(0, line);
    Device::Facts().region = line == code.npos ? "" : code.substr(line + 1);
    Texts::SetLanguage(code);
}

Ref<Object> Require(const std::string& name)
{
    const Ref<Object> object = FindObject(name);
    if (!object) {
        throw InvalidOperation(fmt::format("there is no object '{}'", name));
    }
    return object;
}

} // namespace

/// What the program has written, for `expect log` and for reports.
struct PlayScript::LogKeeper {
    LogKeeper()
    {
        listener = Log::AddListener([this](const LogLine& line) {
            const std::lock_guard lock(mutex);
            lines.push_back(line);
        });
    }
    ~LogKeeper() { Log::RemoveListener(listener); }

    bool Contains(std::string_view text)
    {
        const std::lock_guard lock(mutex);
        return std::any_of(
            lines.begin(), lines.end(), [text](const LogLine& line) { return line.text.find(text) != line.text.npos; });
    }
    std::string FirstError()
    {
        const std::lock_guard lock(mutex);
        const auto error = std::find_if(lines.begin(), lines.end(),
            [](const LogLine& line) { return line.kind != LogKind::Log && line.kind != LogKind::Warning; });
        return error == lines.end() ? std::string() : error->text;
    }
    std::vector<std::string> Last(std::size_t count)
    {
        const std::lock_guard lock(mutex);
        std::vector<std::string> last;
        for (std::size_t i = lines.size() - std::min(count, lines.size()); i < lines.size(); ++i) {
            last.push_back(lines[i].text);
        }
        return last;
    }

private:
    std::mutex mutex;
    std::vector<LogLine> lines;
    int listener = 0;
};

const char* PlayScript::Help()
{
    return R"(Plays the game from a script, without a window, and takes pictures.
  tools/playtest SCRIPT [--out DIR]
One command a line, "#" begins a comment. X and Y are pixels from the upper left.

Before the first frame:
  size W H                     the window (540 960); later: it is resized
  data fresh | data DIR        a new empty data folder (the default), or one to keep
  time 2026-01-15T10:00:00     local date and time; it runs with the frames. Later: the clock jumps there
  seed N   scene KEY
  language CODE                of the phone, such as de or zh-TW; later: it changes at once, and stays
  ads                          asks for the player's consent, then serves ads; else there are none
  write FILE TEXT...           a file of the data folder, as an earlier run has left it
  remote SECTION MEMBER VALUE  a member of the remote configuration; those not named are as new ones
  map ID                       the map's picture alone, whole
  level ID [MODE]              the game, and in it this level, opened from the home screen:
                               FindIt, Match, Coin or WhereIs
  level KIND-N Challenge       the same for a challenge, such as Balloon-3
  level today Events           and for the daily events

Playing:
  run S                        S seconds of game time
  quit                         ends the program as the player does, and begins it anew on the same data
  restart                      the same, but it is killed: nobody gets to save anything
  until object NAME [S]        until it exists and is visible, at most S seconds (20)
  until view CLASS [S]
  until no object NAME [S]
  tap X Y | tap NAME           a path ("Dialog/Yes") where names repeat
  hold X Y S | hold NAME S
  drag X1 Y1 X2 Y2 S   pinch X Y FROM TO S
  wheel X Y LINES              of the mouse; away from the player is more than 0
  show CLASS                   a screen that nothing leads to yet
  back   key NAME   type TEXT
  home                         from wherever the game has begun
  find N | find all            taps the next hidden things of the level, by touches alone
  wild S                       S seconds of touches and keys at random, whatever comes up;
                               fails when the level can't be played on then
  wait idle                    until no popup, flight or camera move is running
  option NAME [VALUE]          sets a developer option, or presses it: see src/debug

Looking:
  camera X Y SIZE              moves the level camera: world units, half the visible height
  shot FILE.png                the last frame
  tree [FILE]                  all objects with their places and texts
  frames FILE                  the milliseconds that each frame's work took
  expect object NAME | expect no object NAME
  expect text NAME "..." | expect log "..." | expect no errors
)";
}

PlayScript::PlayScript(const std::filesystem::path& script, std::filesystem::path outFolder)
    : outFolder(std::move(outFolder)),
      options(vistoro::GameOptions()),
      log(std::make_unique<LogKeeper>())
{
    showcase::RegisterShowcaseTypes(); // a script may open those pages, which the game doesn't know
    std::ifstream file(script);
    if (!file) {
        throw FileNotFound("there is no script '" + script.string() + "'");
    }
    Line line;
    while (std::getline(file, line.text)) {
        ++line.number;
        line.words = CutWords(line.text);
        if (!line.words.empty()) {
            lines.push_back(line);
        }
    }
    options.hasWindow = false;
    // Drawing takes most of the time here, and only `frames` wants to know how much.
    options.drawsEachFrame =
        std::ranges::any_of(lines, [](const Line& written) { return written.words[0] == "frames"; });
    options.windowSize = { 540, 960 };
}

PlayScript::~PlayScript()
{
    app.reset();
    if (!ownData.empty()) {
        std::filesystem::remove_all(ownData);
    }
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

void PlayScript::ReportFailure(const Line& line, const std::string& reason)
{
    fmt::print(stderr, "\nLine {}: {}\n  {}\nThe last lines of the log:\n", line.number, line.text, reason);
    for (const std::string& text : log->Last(15)) {
        fmt::print(stderr, "  {}\n", text);
    }
    if (app != nullptr) {
        SavePicture("failed.png");
        SaveText("failed-tree.txt", DescribeTree());
        fmt::print(stderr, "See {} and failed-tree.txt beside it.\n", (outFolder / "failed.png").string());
    }
}

bool PlayScript::ExecuteSetting(const Line& line)
{
    const std::string& command = line.words[0];
    constexpr std::string_view Settings[] = { "size", "data", "time", "seed", "language", "scene", "write", "remote",
        "ads" };
    if (std::ranges::find(Settings, command) == std::end(Settings)) {
        return false;
    }
    if (command == "time") {
        time = DateTime::FromIso(Word(line, 1));
        if (!time) {
            throw FormatFailure(fmt::format("'{}' is no date and time", line.words[1]));
        }
        if (app != nullptr) {
            Calendar::Set(*time);
        }
        return true;
    }
    if (command == "size") {
        options.windowSize = { static_cast<float>(Number(Word(line, 1))), static_cast<float>(Number(Word(line, 2))) };
        if (app != nullptr) {
            Screen::SetWindowSize(static_cast<int>(options.windowSize.x), static_cast<int>(options.windowSize.y));
        }
        return true;
    }
    if (command == "language" && app != nullptr) {
        SetPhoneLanguage(Word(line, 1));
        vistoro::ILUtil::InitGameLanguage();
        settings.emplace_back(command, line.words[1]); // the last one counts after a restart
        return true;
    }
    if (app != nullptr) {
        throw InvalidOperation(fmt::format("'{}' comes before the first frame", command));
    }
    if (command == "data") {
        options.dataFolder = Word(line, 1) == "fresh" ? "" : std::filesystem::absolute(Word(line, 1)).string();
    } else if (command == "ads") {
        hasAds = true;
    } else if (command == "scene") {
        options.firstScene = Word(line, 1);
    } else if (command == "write") {
        const std::string& name = Word(line, 1);
        writtenFiles.emplace_back(name, line.text.substr(line.text.find(name) + name.size()));
    } else if (command == "remote") {
        engine::Json& section = remoteSections[Word(line, 1)];
        section = section.IsObject() ? section : engine::Json::Object();
        section.Set(Word(line, 2), OptionValue(Word(line, 3)));
    } else {
        const std::string& value = Word(line, 1);
        if (command == "seed") {
            Number(value);
        }
        settings.emplace_back(command, value);
    }
    return true;
}

void PlayScript::Start()
{
    if (options.dataFolder.empty()) {
        std::string pattern = (std::filesystem::temp_directory_path() / "vistoro-play-XXXXXX").string();
        ownData = mkdtemp(pattern.data());
        options.dataFolder = ownData.string();
    }
    for (const auto& [name, text] : std::exchange(writtenFiles, {})) {
        Files::Write(options.dataFolder + "/" + name, text);
    }
    // The first scene may look at all of these, so they are set just before it loads.
    options.beforeFirstScene = [this, before = options.beforeFirstScene] {
        for (const auto& [name, section] : remoteSections) {
            Talvo::LocalCloudBackend::Instance().settings.remoteValues.Set(name, section.Print());
        }
        if (!hasAds) {
            Talvo::LocalConsentAgent::Instance().record.isRequired = false;
            Talvo::LocalAdsMediation::Instance().settings.isStarting = false;
        }
        if (time) {
            Calendar::Set(*time);
        }
        for (const auto& [name, value] : settings) {
            if (name == "seed") {
                Random::SetSeed(static_cast<std::uint64_t>(Number(value)));
            } else {
                SetPhoneLanguage(value);
            }
        }
        if (before) {
            before();
        }
    };
    app = std::make_unique<App>(options);
    Step();
}

void PlayScript::Restart()
{
    time = time ? Calendar::Now() : time; // it goes on from there
    app.reset();
    log = std::make_unique<LogKeeper>();
    Start();
}

void PlayScript::Step(int frames, double patience)
{
    using Clock = std::chrono::steady_clock;
    for (; frames > 0; --frames) {
        // Loading takes real time, which a live game has and fast stepping has not.
        OutsideWork::WaitForEnd(patience);
        const auto start = Clock::now();
        app->Step(FrameLength);
        frameTimes.push_back(std::chrono::duration<double, std::milli>(Clock::now() - start).count());
    }
}

bool PlayScript::StepUntil(const std::function<bool()>& condition, double limitSeconds)
{
    for (double passed = 0; passed <= limitSeconds; passed += FrameLength) {
        if (condition()) {
            return true;
        }
        Step(1, FrameLength);
    }
    return condition();
}

void PlayScript::StepSeconds(double seconds)
{
    Step(std::max(1, static_cast<int>(seconds / FrameLength + 0.5)));
}

Vector2 PlayScript::Place(const std::vector<std::string>& words, std::size_t first) const
{
    if (first + 1 >= words.size()) {
        throw FormatFailure("a place needs two numbers");
    }
    return { static_cast<float>(Number(words[first])),
        options.windowSize.y - static_cast<float>(Number(words[first + 1])) };
}

bool PlayScript::ExecuteLevel(const Line& line)
{
    LevelPlayer player(hand);
    if (line.words[0] == "level") {
        player.Open(Word(line, 1), line.words.size() > 2 ? line.words[2] : "FindIt");
    } else if (line.words[0] == "home") {
        player.GoHome();
    } else if (line.words[0] == "find") {
        Word(line, 1) == "all" ? player.FindAll() : player.Find(static_cast<int>(Number(line.words[1])));
    } else if (line.words[0] == "wild") {
        WildPlayer(hand).Play(Number(Word(line, 1)));
        if (App::IsQuitting()) { // they have answered with yes
            Restart();
        } else {
            player.GoOn();
        }
    } else if (line.words[0] == "wait" && Word(line, 1) == "idle") {
        player.WaitIdle();
    } else {
        return false;
    }
    return true;
}

void PlayScript::Execute(const Line& line)
{
    if (ExecuteSetting(line)) {
        return;
    }
    if (line.words[0] == "map" && app == nullptr) {
        Start();
        OpenMapPicture(hand, Word(line, 1));
        Step(2);
        return;
    }
    if (app == nullptr) {
        Start();
    }
    if (ExecuteLevel(line)) {
        return;
    }
    const std::string& command = line.words[0];
    const auto number = [&](std::size_t word) { return static_cast<float>(Number(Word(line, word))); };
    const auto targetOrPlace = [&] {
        return IsNumber(Word(line, 1)) ? Place(line.words, 1) : ScreenCenter(*Require(Word(line, 1)));
    };
    if (command == "run") {
        StepSeconds(Number(Word(line, 1)));
    } else if (command == "restart" || command == "quit") {
        if (command == "quit") {
            App::Quit();
            Step();
        }
        Restart();
    } else if (command == "until") {
        const bool isGone = Word(line, 1) == "no";
        const std::size_t first = isGone ? 2 : 1;
        const std::string kind = Word(line, first), name = Word(line, first + 1);
        const double limit = line.words.size() > first + 2 ? Number(line.words[first + 2]) : DefaultLimit;
        const auto isThere = [&] {
            const Ref<Object> object = kind == "view" ? FindByClass(name) : FindObject(name);
            return (object && IsVisible(*object)) != isGone;
        };
        if (kind != "view" && kind != "object") {
            throw FormatFailure("'until' knows 'object' and 'view'");
        }
        if (!StepUntil(isThere, limit)) {
            throw InvalidOperation(fmt::format("'{}' did not {} within {} s", name, isGone ? "go" : "show", limit));
        }
    } else if (command == "tap") {
        hand.Tap(targetOrPlace());
    } else if (command == "hold") {
        hand.Hold(targetOrPlace(), Number(line.words.back()));
    } else if (command == "drag") {
        hand.Drag(Place(line.words, 1), Place(line.words, 3), Number(Word(line, 5)));
    } else if (command == "pinch") {
        hand.Pinch(Place(line.words, 1), static_cast<float>(Number(Word(line, 3))),
            static_cast<float>(Number(Word(line, 4))), Number(Word(line, 5)));
    } else if (command == "wheel") {
        Touches::ScriptWheel(Place(line.words, 1), static_cast<float>(Number(Word(line, 3))));
        Step(2);
    } else if (command == "show") {
        vistoro::ViewMgr::Instance()->ShowView(vistoro::ScreenNamed(Word(line, 1)));
        Step(2);
    } else if (command == "back") {
        Keys::ScriptPress(Key::Back);
        Step(2);
    } else if (command == "key") {
        const auto& keys = EnumMembersOf<Key>();
        const auto key =
            std::find_if(keys.begin(), keys.end(), [&](const auto& known) { return known.first == Word(line, 1); });
        if (key == keys.end()) {
            throw FormatFailure(fmt::format("there is no key '{}'", line.words[1]));
        }
        Keys::ScriptPress(static_cast<Key>(key->second));
        Step(2);
    } else if (command == "type") {
        Word(line, 1);
        TextEntry::ScriptType(fmt::format("{}", fmt::join(line.words.begin() + 1, line.words.end(), " ")));
        Step(2);
    } else if (command == "option") {
        vistoro::SROptions::SetIsOpenCheat(true); // or some would change nothing
        OptionsConsole::Call(Word(line, 1), line.words.size() > 2 ? OptionValue(line.words[2]) : Json());
        Step();
    } else if (command == "camera") {
        MoveCamera({ number(1), number(2) }, number(3));
        Step();
    } else if (command == "shot") {
        SavePicture(Word(line, 1));
    } else if (command == "tree") {
        if (line.words.size() > 1) {
            SaveText(line.words[1], DescribeTree());
        } else {
            fmt::print("{}", DescribeTree());
        }
    } else if (command == "frames") {
        SaveText(Word(line, 1), fmt::format("{:.3f}\n", fmt::join(frameTimes, "\n")));
    } else if (command == "expect") {
        ExecuteExpect(line);
    } else {
        throw FormatFailure(fmt::format("there is no command '{}'", command));
    }
}

void PlayScript::ExecuteExpect(const Line& line)
{
    const std::string& what = Word(line, 1);
    if (what == "object") {
        Require(Word(line, 2));
    } else if (what == "text") {
        const auto text = TextOf(*Require(Word(line, 2)));
        if (text != Word(line, 3)) {
            throw InvalidOperation(fmt::format("its text is \"{}\"", text.value_or("")));
        }
    } else if (what == "log") {
        if (!log->Contains(Word(line, 2))) {
            throw InvalidOperation("the log does not say so");
        }
    } else if (what == "no" && Word(line, 2) == "errors") {
        if (const std::string error = log->FirstError(); !error.empty()) {
            throw InvalidOperation("the log has an error: " + error);
        }
    } else if (what == "no" && Word(line, 2) == "object") {
        if (FindObject(Word(line, 3))) {
            throw InvalidOperation("the object is there");
        }
    } else {
        throw FormatFailure(fmt::format("there is no 'expect {}'", what));
    }
}

void PlayScript::SavePicture(const std::string& name) const
{
    app->Draw();
    const std::vector<std::uint8_t> png = Painter::Capture().EncodePng();
    SaveText(name, std::string(png.begin(), png.end()));
}

void PlayScript::SaveText(const std::string& name, const std::string& text) const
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
