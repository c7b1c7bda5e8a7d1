#include "player/Commands.h"

#include "core/ScreenNamed.h"
#include "core/ViewMgr.h"
#include "data/SROptions.h"
#include "engine/app/Clock.h"
#include "engine/console/OptionsConsole.h"
#include "engine/input/Keys.h"
#include "engine/input/TextEntry.h"
#include "engine/input/Touches.h"
#include "engine/render/Screen.h"
#include "engine/types/EnumNames.h"
#include "engine/ui/DrawingOrder.h"
#include "player/Finder.h"
#include "player/KeptLog.h"
#include "player/LevelPlayer.h"
#include "player/MapPicture.h"
#include "player/PlayedGame.h"
#include "player/WildPlayer.h"

#include <fmt/ranges.h>

#include <algorithm>

namespace player {

using namespace engine;

namespace {

using Game = PlayedGame;

constexpr double Patience = 20; // seconds until something has to show

// Before the first frame, and settings that may change later.

void SetTime(Game& game, const Values& values)
{
    game.setup.time = DateTime::FromIso(values.Text("TIME"));
    if (!game.setup.time) {
        throw FormatFailure(fmt::format("'{}' is no date and time", values.Text("TIME")));
    }
    if (game.IsRunning()) {
        Calendar::Set(*game.setup.time);
    }
}

void SetSize(Game& game, const Values& values)
{
    game.setup.windowSize = { values.Float("W"), values.Float("H") };
    if (game.IsRunning()) {
        Screen::SetWindowSize(static_cast<int>(values.Number("W")), static_cast<int>(values.Number("H")));
    }
}

void SetLanguage(Game& game, const Values& values)
{
    game.setup.language = values.Text("CODE");
    if (game.IsRunning()) {
        game.SetLanguage(values.Text("CODE"));
    }
}

/// "true" and "3" are what they look like, everything else is a text.
Json JsonOf(const std::string& word)
{
    try {
        return Json::Parse(word);
    } catch (const FormatFailure&) {
        return word;
    }
}

void SetRemote(Game& game, const Values& values)
{
    Json& section = game.setup.remote.try_emplace(values.Text("SECTION"), Json::Object()).first->second;
    section.Set(values.Text("MEMBER"), JsonOf(values.Text("TEXT")));
}

// What is in sight.

bool IsInSight(const Ref<Object>& object)
{
    return object && IsVisible(*object);
}

Ref<Object> Require(const std::string& name)
{
    const Ref<Object> object = FindObject(name);
    if (!IsInSight(object)) {
        throw InvalidOperation(fmt::format("{} '{}'", object ? "nobody sees the object" : "there is no object", name));
    }
    return object;
}

/// Where a finger would hit it: an object that something else covers can't be touched.
Vector2 Touchable(const std::string& name)
{
    const Ref<Object> object = Require(name);
    const Vector2 place = ScreenCenter(*object);
    const DrawingOrder::Hit hit = DrawingOrder::Current().Find(place);
    if (hit.graphic && !hit.graphic->GetObject().IsBelow(*object) && !object->IsBelow(hit.graphic->GetObject())) {
        throw InvalidOperation(fmt::format("'{}' lies under '{}'", name, hit.graphic->GetObject().Name()));
    }
    return place;
}

using Find = Ref<Object> (*)(std::string_view name);

template <Find find, bool isWanted = true> void WaitFor(Game& game, const Values& values)
{
    const std::string& name = values.Text("NAME");
    const double limit = values.Number("S", Patience);
    if (!game.StepUntil([&name] { return IsInSight(find(name)) == isWanted; }, limit)) {
        throw InvalidOperation(fmt::format("'{}' did not {} within {} s", name, isWanted ? "show" : "go", limit));
    }
}

void ExpectText(Game&, const Values& values)
{
    const std::optional<std::string> text = TextOf(*Require(values.Text("NAME")));
    if (text != values.Text("TEXT")) {
        throw InvalidOperation(fmt::format("its text is \"{}\"", text.value_or("")));
    }
}

void ExpectNoObject(Game&, const Values& values)
{
    if (IsInSight(FindObject(values.Text("NAME")))) {
        throw InvalidOperation("the object is in sight");
    }
}

void ExpectNoErrors(Game& game, const Values&)
{
    if (const std::string error = game.Log().FirstError(); !error.empty()) {
        throw InvalidOperation("the log has an error: " + error);
    }
}

// Playing.

void ShowView(Game& game, const Values& values)
{
    const TypeInfo& type = vistoro::ScreenNamed(values.Text("NAME"));
    vistoro::ViewMgr::Instance()->ShowView(type);
    WaitFor<FindByClass>(game, values);
    const auto isReady = [&type] { // on its way in it swallows all touches
        const Ref<vistoro::ViewBase> view = vistoro::ViewMgr::Instance()->GetView(type);
        return !view || !view->PlayAniamtion();
    };
    game.StepUntil(isReady, Patience);
    game.Step(2);
}

void PressKey(Game& game, const std::string& name)
{
    const auto& keys = EnumMembersOf<Key>();
    const auto key = std::ranges::find(keys, name, [](const auto& known) { return known.first; });
    if (key == keys.end()) {
        throw FormatFailure(fmt::format("there is no key '{}'", name));
    }
    Keys::ScriptPress(static_cast<Key>(key->second));
    game.Step(2);
}

void Quit(Game& game, const Values&)
{
    App::Quit();
    game.Step();
    game.Restart();
}

void PlayWildly(Game& game, const Values& values)
{
    WildPlayer(game.hand).Play(values.Number("S"));
    if (App::IsQuitting()) { // they have answered with yes
        game.Restart();
    } else {
        LevelPlayer(game.hand).GoOn();
    }
}

void UseOption(Game& game, const Values& values)
{
    vistoro::SROptions::SetIsOpenCheat(true); // or some would change nothing
    OptionsConsole::Call(values.Text("NAME"), values.Has("VALUE") ? JsonOf(values.Text("VALUE")) : Json());
    game.Step();
}

// The table.

constexpr Command Settings[] = {
    { "size W H", "the window (540 960)", SetSize },
    { "time TIME", "local date and time, as 2026-01-15T10:00:00; it runs with the frames", SetTime },
    { "language CODE", "of the phone, such as de or zh-TW", SetLanguage },
};

constexpr Command Preparations[] = {
    { "data fresh", "a new empty data folder (the default)",
        [](Game& game, const Values&) { game.setup.dataFolder = ""; } },
    { "data DIR", "a data folder to keep",
        [](Game& game, const Values& values) {
            game.setup.dataFolder = std::filesystem::absolute(values.Text("DIR")).string();
        } },
    { "write FILE TEXT...", "a file of the data folder, as an earlier run has left it",
        [](Game& game, const Values& values) { game.setup.files[values.Text("FILE")] = values.Text("TEXT"); } },
    { "remote SECTION MEMBER TEXT...", "a member of the remote configuration; those not named are as new ones",
        SetRemote },
    { "ads none", "there are none to be had; else they come up as for any player",
        [](Game& game, const Values&) { game.setup.hasAds = false; } },
    { "ads ask", "the player hasn't been asked for consent yet; else they have given it",
        [](Game& game, const Values&) { game.setup.hasConsent = false; } },
    { "seed N", "of all chance",
        [](Game& game, const Values& values) { game.setup.seed = static_cast<std::uint64_t>(values.Number("N")); } },
    { "scene KEY", "another scene than the game's, such as Showcase",
        [](Game& game, const Values& values) { game.setup.firstScene = values.Text("KEY"); } },
};

constexpr Command Playing[] = {
    { "run S", "S seconds of game time",
        [](Game& game, const Values& values) { game.StepSeconds(values.Number("S")); } },
    { "until object NAME [S]", "until it is in sight, at most S seconds (20)", WaitFor<FindObject> },
    { "until no object NAME [S]", "until it isn't", WaitFor<FindObject, false> },
    { "until view NAME [S]", "the same for a screen, by its class", WaitFor<FindByClass> },
    { "wait idle", "until no popup, flight, ad or camera move is running",
        [](Game& game, const Values&) { LevelPlayer(game.hand).WaitIdle(); } },

    { "tap X Y", "a finger for a moment",
        [](Game& game, const Values& values) { game.hand.Tap(game.Place(values.Float("X"), values.Float("Y"))); } },
    { "tap NAME", "fails when something else covers it",
        [](Game& game, const Values& values) { game.hand.Tap(Touchable(values.Text("NAME"))); } },
    { "hold X Y S", "a finger that stays",
        [](Game& game, const Values& values) {
            game.hand.Hold(game.Place(values.Float("X"), values.Float("Y")), values.Number("S"));
        } },
    { "hold NAME S", "the same, on an object",
        [](Game& game, const Values& values) { game.hand.Hold(Touchable(values.Text("NAME")), values.Number("S")); } },
    { "drag X1 Y1 X2 Y2 S", "a finger from one place to another",
        [](Game& game, const Values& values) {
            game.hand.Drag(game.Place(values.Float("X1"), values.Float("Y1")),
                game.Place(values.Float("X2"), values.Float("Y2")), values.Number("S"));
        } },
    { "pinch X Y FROM TO S", "two fingers around a place, from one distance to another",
        [](Game& game, const Values& values) {
            game.hand.Pinch(game.Place(values.Float("X"), values.Float("Y")), values.Float("FROM"), values.Float("TO"),
                values.Number("S"));
        } },
    { "wheel X Y LINES", "that of the mouse; away from the player is more than 0",
        [](Game& game, const Values& values) {
            Touches::ScriptWheel(game.Place(values.Float("X"), values.Float("Y")), values.Float("LINES"));
            game.Step(2);
        } },
    { "back", "the phone's back key", [](Game& game, const Values&) { PressKey(game, "Back"); } },
    { "key NAME", "one of the keyboard, such as Enter",
        [](Game& game, const Values& values) { PressKey(game, values.Text("NAME")); } },
    { "type TEXT...", "into the field that has the focus",
        [](Game& game, const Values& values) {
            TextEntry::ScriptType(values.Text("TEXT"));
            game.Step(2);
        } },

    { "home", "from wherever the game is; on the way, rewards are taken",
        [](Game& game, const Values&) { LevelPlayer(game.hand).GoHome(); } },
    { "level ID [MODE]",
        "a level, from the home screen. MODE is FindIt, Match, Coin, WhereIs, Challenge\n"
        "(with an ID as Balloon-3) or Events (with the ID \"today\")",
        [](Game& game, const Values& values) {
            LevelPlayer(game.hand).Open(values.Text("ID"), values.Has("MODE") ? values.Text("MODE") : "FindIt");
        } },
    { "find all", "everything that the level hides, by touches alone; popups are answered",
        [](Game& game, const Values&) { LevelPlayer(game.hand).FindAll(); } },
    { "find N", "the next N things",
        [](Game& game, const Values& values) { LevelPlayer(game.hand).Find(static_cast<int>(values.Number("N"))); } },
    { "wild S",
        "S seconds of touches and keys at random, whatever comes up; fails when the level\n"
        "can't be played on then",
        PlayWildly },

    { "quit", "ends the program as the player does, and begins it anew on the same data", Quit },
    { "restart", "the same, but it is killed: nobody gets to save anything",
        [](Game& game, const Values&) { game.Restart(); } },
    { "show NAME", "a screen by its class, without the way that leads to it", ShowView },
    { "option NAME [VALUE]", "sets a developer option, or presses it: see src/debug", UseOption },
};

constexpr Command Looking[] = {
    { "expect object NAME", "it is in sight", [](Game&, const Values& values) { Require(values.Text("NAME")); } },
    { "expect no object NAME", "it isn't", ExpectNoObject },
    { "expect text NAME TEXT", "of the first label on or below it", ExpectText },
    { "expect log TEXT", "the program has written it since its last start",
        [](Game& game, const Values& values) {
            if (!game.Log().Contains(values.Text("TEXT"))) {
                throw InvalidOperation("the log does not say so");
            }
        } },
    { "expect no errors", "in the log, since the last start", ExpectNoErrors },
    { "shot FILE", "a picture of the last frame, as PNG",
        [](Game& game, const Values& values) { game.SavePicture(values.Text("FILE")); } },
    { "tree", "all objects with their places and texts",
        [](Game&, const Values&) { fmt::print("{}", DescribeTree()); } },
    { "tree FILE", "the same, in a file",
        [](Game& game, const Values& values) { game.SaveText(values.Text("FILE"), DescribeTree()); } },
    { "frames FILE", "the milliseconds that each frame's work took",
        [](Game& game, const Values& values) {
            game.SaveText(values.Text("FILE"), fmt::format("{:.3f}\n", fmt::join(game.FrameTimes(), "\n")));
        } },
    { "map ID", "the map's picture alone, whole",
        [](Game& game, const Values& values) {
            OpenMapPicture(game.hand, values.Text("ID"));
            game.Step(2);
        } },
    { "camera X Y SIZE", "moves the level camera: world units, half the visible height",
        [](Game& game, const Values& values) {
            MoveCamera({ values.Float("X"), values.Float("Y") }, values.Float("SIZE"));
            game.Step();
        } },
};

constexpr CommandGroup Groups[] = {
    { "Before the first frame, and whenever it is to change", CommandGroup::Anytime, Settings },
    { "Before the first frame", CommandGroup::BeforeStart, Preparations },
    { "Playing", CommandGroup::Playing, Playing },
    { "Looking", CommandGroup::Playing, Looking },
};

} // namespace

std::span<const CommandGroup> AllCommands()
{
    return Groups;
}

} // namespace player
