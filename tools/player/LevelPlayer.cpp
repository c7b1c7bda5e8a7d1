#include "player/LevelPlayer.h"

#include "content/ResourceSubstitutionManager.h"
#include "content/WhereIsAssetAndCard.h"
#include "core/ScreenNamed.h"
#include "core/ViewMgr.h"
#include "engine/app/App.h"
#include "engine/app/Clock.h"
#include "engine/input/Keys.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/types/EnumNames.h"
#include "engine/ui/Button.h"
#include "engine/ui/DrawingOrder.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "level/GameTouchManager.h"
#include "level/LevelManager.h"
#include "level/LevelViewBase.h"
#include "level/LoadingView.h"
#include "level/MapLevelBase.h"
#include "level/QueueTaskManager.h"
#include "level/ResumableMapLevel.h"
#include "modes/MainLevel.h"
#include "modes/MapEntrances.h"
#include "modes/OpenLevel.h"
#include "modes/challenge/ChallengeRoad.h"
#include "modes/events/EventsEntrance.h"
#include "modes/events/EventsLevelsDataMgr.h"
#include "modes/whereis/WhereIsEntrance.h"
#include "player/Finder.h"
#include "sdk/outside/LocalAdsMediation.h"
#include "widgets/FoundItemFlight.h"

#include <fmt/format.h>

#include <algorithm>

namespace player {

using namespace engine;
using vistoro::GameTouchManager;
using vistoro::LevelManager;
using vistoro::ViewMgr;

namespace {

constexpr double Patience = 20; // seconds for one answer of the game
constexpr double LoadPatience = 60; // seconds for a download or a level
constexpr float NarrowFingers = 0.15f, WideFingers = 0.5f; // of a pinch, in screen widths: beside them are widgets
constexpr float FingerSize = 36; // pixels: what is smaller is looked at more closely first

vistoro::MapLevelBase& Level()
{
    const auto& shell = LevelManager::Instance()->ActiveLevelViewBase();
    if (LevelManager::LoadType() != LevelManager::ELoadType::Loaded || !shell || shell->MapLevelBase() == nullptr) {
        throw InvalidOperation("no level is running");
    }
    return *shell->MapLevelBase();
}

bool IsShown(std::string_view view)
{
    return ViewMgr::InstanceExists() && ViewMgr::Instance()->IsViewShow(vistoro::ScreenNamed(view));
}

/// An ad lies over everything or is about to, and whoever plays here watches it to its end.
bool IsAdRunning()
{
    return Talvo::LocalAdsMediation::Instance().IsFilmOpen() || IsShown("ADTipView") || Clock::Scale() == 0;
}

/// The game leads on from there by itself, to the reward and home.
bool IsLevelPassed()
{
    const auto* level = dynamic_cast<const vistoro::ResumableMapLevel*>(&Level());
    return level != nullptr && level->IsPassed();
}

/// The finished picture, a result or home is coming by itself, and nobody is asked anything before it.
bool IsLeadingOut()
{
    return LevelManager::LoadType() != LevelManager::ELoadType::Loaded || IsShown("NewPictureView");
}

/// What a quest wants to have found; none while it wants nothing.
Ref<Object> AskedFor()
{
    const auto* level = dynamic_cast<const vistoro::ResumableMapLevel*>(&Level());
    return level != nullptr && !level->WantedKind().empty() ? level->HintTarget() : nullptr;
}

bool IsLevelOnTop()
{
    const Ref<vistoro::ViewBase> top = ViewMgr::GetTopView();
    return !top || dynamic_cast<vistoro::LevelViewBase*>(top.Get()) != nullptr;
}

/// The part of the screen where a picture can be tapped with comfort: above the list in short windows, too.
Rect Comfortable()
{
    const Vector2 screen = Screen::Size();
    return { screen.x * 0.12f, screen.y * 0.28f, screen.x * 0.76f, screen.y * 0.54f };
}

Rect PixelsOf(const Object& item)
{
    const Rect world = item.FindComponent<SpriteRenderer>(true)->WorldBounds();
    const Ref<Camera> camera = Camera::Main();
    const Vector2 from = camera->WorldToScreen({ world.x, world.y });
    const Vector2 to = camera->WorldToScreen({ world.Right(), world.Top() });
    return { from.x, from.y, to.x - from.x, to.y - from.y };
}

/// Why a tap there would not hit the item; empty when it would.
std::string ObstacleAt(const Object& item, Vector2 pixel)
{
    const Vector2 screen = Screen::Size();
    if (!Rect { 0, 0, screen.x, screen.y }.Contains(pixel)) {
        return "it is off the screen";
    }
    if (const DrawingOrder::Hit widget = DrawingOrder::Current().Find(pixel); widget.graphic) {
        return "it lies under the widget " + widget.graphic->GetObject().Name();
    }
    const Ref<Collider> hit = GameTouchManager::Instance()->Cast(pixel);
    return !hit                          ? "nothing reacts there"
        : hit->GetObject().IsBelow(item) ? ""
                                         : "it lies under " + hit->GetObject().Name();
}

/// From the middle outwards.
std::vector<Vector2> PointsOn(const Rect& area)
{
    constexpr int Steps = 4; // to each side
    std::vector<Vector2> points;
    for (int y = -Steps; y <= Steps; ++y) {
        for (int x = -Steps; x <= Steps; ++x) {
            const Vector2 offset { static_cast<float>(x), static_cast<float>(y) };
            points.push_back(offset / (2 * Steps));
        }
    }
    std::ranges::stable_sort(points, {}, &Vector2::Length);
    for (Vector2& point : points) {
        point = area.Center() + Vector2 { point.x * area.width, point.y * area.height };
    }
    return points;
}

/// The button that leads on: the one that stands out, or else the largest.
Ref<Button> MainButton(const Object& view)
{
    Ref<Button> best;
    float bestValue = 0;
    for (const Ref<Button>& button : view.FindComponents<Button>()) {
        const Object& object = button->GetObject();
        const Ref<Object> hit = [&] {
            const DrawingOrder::Hit found = DrawingOrder::Current().Find(ScreenCenter(object));
            return found.graphic ? Ref<Object>(&found.graphic->GetObject()) : Ref<Object>();
        }();
        if (!button->IsInteractable() || !IsVisible(object) || !hit || !hit->IsBelow(object)) {
            continue;
        }
        const auto image = object.GetComponent<Image>();
        const bool standsOut = image && image->GetSprite() && image->GetSprite()->Name().ends_with("button-primary");
        const Vector2 size = RectTransform::Of(Ref<Object>(&button->GetObject()))->Size();
        const float value = standsOut ? 1e9f : size.x * size.y;
        if (value > bestValue) {
            best = button;
            bestValue = value;
        }
    }
    return best;
}

} // namespace

void LevelPlayer::GoHome() const
{
    const auto isHome = [] { return IsShown("BackgroundView"); };
    bool pressesBack = false;
    const auto leads = [&] { // a step further, unless the game is leading there by itself
        const Ref<vistoro::ViewBase> top = ViewMgr::InstanceExists() ? ViewMgr::GetTopView() : nullptr;
        if (isHome() || !top || top->PlayAniamtion() || IsAdRunning()) {
            return isHome();
        }
        if (LevelManager::LoadType() == LevelManager::ELoadType::Loaded && !IsLevelPassed()) {
            ClosePopups(); // a lesson, for example
            LevelManager::Instance()->UnLoadCurrentLevelAndUi();
            ViewMgr::Instance()->ShowView(vistoro::ScreenNamed("BackgroundView"));
        } else if (!IsLevelOnTop()) {
            // What a level leaves behind lets go by the back key, or, with a reward to give, by its main button.
            pressesBack = !pressesBack;
            if (pressesBack) {
                Keys::ScriptPress(Key::Back);
            } else if (const Ref<Button> button = MainButton(top->GetObject())) {
                hand.Tap(ScreenCenter(button->GetObject()));
            }
            hand.Wait(0.3);
        }
        return isHome();
    };
    WaitUntil(leads, "the home screen");
    hand.Wait(vistoro::ViewBase::WhileTapping); // after the splash screen it takes no taps at once
    WaitUntil([] { return !IsShown("CollectPicturesView"); }, "the finished picture's place"); // it still flies
    WaitIdle();
    ClearHome();
}

void LevelPlayer::ClosePopups() const
{
    WaitIdle();
    while (!IsLevelOnTop()) {
        ViewMgr::GetTopView()->CloseSelf();
        WaitIdle();
    }
}

/// What the home screen brings up by itself, after a pass or as an invitation, has its say and goes.
void LevelPlayer::ClearHome() const
{
    constexpr double ItsSay = 4; // seconds: an effect is over by then
    const Ref<vistoro::ViewBase> home = ViewMgr::Instance()->GetView(vistoro::ScreenNamed("BackgroundView"));
    for (int shown = 0; ViewMgr::GetTopView() != home; ++shown) {
        const Ref<vistoro::ViewBase> top = ViewMgr::GetTopView();
        for (double waited = 0; waited < ItsSay && ViewMgr::GetTopView() == top; waited += Hand::FrameLength) {
            hand.Wait(Hand::FrameLength);
        }
        if (top && ViewMgr::GetTopView() == top) {
            Keys::ScriptPress(Key::Back); // a subscriber's coins come again until they are taken
            hand.Wait(0.3);
        }
        if (top && ViewMgr::GetTopView() == top) {
            top->CloseSelf();
        }
        WaitIdle();
        if (shown == 10) {
            throw InvalidOperation("the home screen never comes to rest");
        }
    }
}

LevelPlayer::Entrance LevelPlayer::Prepare(const std::string& map, const std::string& mode) const
{
    GoHome();
    const auto level = mode == "WhereIs" ? WhereIs(map)
        : mode == "Challenge"            ? Challenge(map)
        : mode == "Events"               ? Events()
                                         : ModeOfMap(map, mode);
    level->Fetch();
    WaitUntil([&] { return level->IsAvailable(); }, "the level's files");
    WaitUntil([] { return LevelManager::LoadType() == LevelManager::ELoadType::NoLoad; }, "the end of the last level");
    ClearHome(); // an invitation may have come meanwhile
    return level;
}

void LevelPlayer::Open(const std::string& map, const std::string& mode) const
{
    vistoro::OpenLevelNow(Prepare(map, mode));
    WaitUntil([] { return LevelManager::LoadType() == LevelManager::ELoadType::Loaded; }, "the level");
    WaitIdle();
}

LevelPlayer::Entrance LevelPlayer::ModeOfMap(const std::string& map, const std::string& mode)
{
    const auto level = vistoro::MainLevel::GetMainLevel(map, vistoro::EMainType::Free);
    if (!level) {
        throw InvalidOperation("no level list has the map '" + map + "'");
    }
    const Entrance entrance = mode == "FindIt" ? vistoro::FinditEntrance(*level)
        : mode == "Match"                      ? vistoro::MatchEntrance(*level)
        : mode == "Coin"                       ? vistoro::CoinEntrance(*level)
                                               : nullptr;
    if (!entrance) {
        throw InvalidOperation("the map has no mode '" + mode + "'");
    }
    return entrance;
}

LevelPlayer::Entrance LevelPlayer::WhereIs(const std::string& map)
{
    const auto files = vistoro::ResourceSubstitutionManager::Instance().GetWhereIsAsset(map);
    if (!files || files->MapId() != map) {
        throw InvalidOperation("the map has no mode 'WhereIs'");
    }
    return vistoro::WhereIsEntrance(
        std::make_shared<vistoro::WhereIsAssetAndCard>(files, vistoro::WhereIsAssetAndCard::Cards()));
}

LevelPlayer::Entrance LevelPlayer::Challenge(const std::string& name)
{
    const std::size_t dash = name.find('-');
    const auto& types = EnumMembersOf<vistoro::ChallengeType>();
    const auto type = std::ranges::find(types, name.substr(0, dash), [](const auto& known) { return known.first; });
    const auto level = type == types.end() || dash == name.npos
        ? nullptr
        : vistoro::ChallengeLevelResourceData::GetChallengeLevelResourceData(
            static_cast<vistoro::ChallengeType>(type->second), std::stoi(name.substr(dash + 1)) - 1);
    if (!level) {
        throw InvalidOperation("there is no challenge '" + name + "'");
    }
    return vistoro::ChallengeRoad::Entrance(level, true);
}

LevelPlayer::Entrance LevelPlayer::Events() const
{
    vistoro::EventsLevelsDataMgr::Instance().Initialize();
    WaitUntil([] { return vistoro::EventsLevelsDataMgr::Instance().Initialized(); }, "the events of today");
    const Entrance today = vistoro::EventsEntrance();
    if (!today) {
        throw InvalidOperation("today has no events");
    }
    return today;
}

void LevelPlayer::WaitUntil(const std::function<bool()>& condition, const std::string& what) const
{
    for (const double begin = Clock::UnscaledTime(); !condition();) {
        if (App::IsQuitting()) { // its clock stands still, too
            throw InvalidOperation("the game has ended");
        }
        if (Clock::UnscaledTime() - begin > LoadPatience) {
            throw InvalidOperation(what + " did not come");
        }
        hand.Wait(Hand::FrameLength);
    }
}

bool LevelPlayer::IsFree()
{
    const auto loadType = LevelManager::LoadType();
    // Those who wait behind an open popup wait for the player's answer.
    const bool isAboutToShow = IsLevelOnTop()
        && !vistoro::QueueTaskManager::Instance().QueueTaskListIsFinished(vistoro::QueueTaskScenesType::Normal);
    if (loadType == LevelManager::ELoadType::Loading || loadType == LevelManager::ELoadType::Unloading || isAboutToShow
        || IsAdRunning()) {
        return false;
    }
    const auto curtain = ViewMgr::Instance()->GetView<vistoro::LoadingView>();
    if (curtain && (curtain->IsActived() || curtain->PlayAniamtion())) {
        return false;
    }
    const Ref<vistoro::ViewBase> top = ViewMgr::GetTopView();
    return !(top && top->PlayAniamtion());
}

bool LevelPlayer::IsIdle()
{
    return IsFree() && !FindByClass("ClickedSuccess") && !FindByClass("SuccessEffect") && !FindByClass("GameItem")
        && !FindByClass("FlyCoin") && !FindObject("FindSpark"); // the chests' ladder comes after that
}

void LevelPlayer::WaitIdle() const
{
    constexpr int RestingFrames = 10;
    Vector3 place;
    int resting = 0;
    for (double waited = 0; resting < RestingFrames; waited += Hand::FrameLength) {
        if (waited > Patience) {
            throw InvalidOperation("the game does not come to rest");
        }
        hand.Wait(Hand::FrameLength);
        const Ref<Camera> camera = Camera::Main();
        const Vector3 now = camera ? camera->GetTransform().Position() : Vector3();
        resting = IsIdle() && now == place ? resting + 1 : 0;
        place = now;
    }
}

void LevelPlayer::Find(int count)
{
    const int goal = Level().TreasureFindCount() + count; // an answer to a lesson may find one, too
    while (LevelManager::LoadType() == LevelManager::ELoadType::Loaded && Level().TreasureFindCount() < goal) {
        if (!FindNext()) { // somebody may speak before the next part opens
            const auto goesOn = [] { return IsLeadingOut() || !IsLevelOnTop() || !Level().ItemsInReach().empty(); };
            WaitUntil(goesOn, "something to find");
            if (IsLeadingOut()) { // there was less to find
                return;
            }
        }
    }
}

void LevelPlayer::GoOn()
{
    for (int i = 0; i < 5 && !IsLevelOnTop(); ++i) {
        Keys::ScriptPress(Key::Back);
        hand.Wait(1);
    }
    WaitIdle();
    if (LevelManager::LoadType() == LevelManager::ELoadType::Loaded) {
        Find(1);
    }
}

void LevelPlayer::FindAll()
{
    while (FindNext()) { }
    // An offer may still come up between the last find and the finished picture, which waits for its answer.
    while (!IsLeadingOut() && IsLevelPassed()) {
        WaitUntil([] { return IsLeadingOut() || !IsLevelOnTop(); }, "the finished picture");
        AnswerPopups();
    }
}

/// False when nothing is left to find.
bool LevelPlayer::FindNext()
{
    std::string obstacles;
    for (int round = 0; round < 5; ++round) { // a popup may come up between any two taps
        AnswerPopups();
        if (LevelManager::LoadType() != LevelManager::ELoadType::Loaded || !IsLevelOnTop()) {
            return false;
        }
        std::vector<Ref<Object>> items = Level().ItemsInReach();
        if (items.empty()) {
            return false;
        }
        const Ref<Object> circle = FindByClass("NewRadarItem"); // whoever has one looks there first
        const Transform& look = (circle ? *circle : Camera::Main()->GetObject()).GetTransform();
        const Ref<Object> asked = AskedFor();
        const auto distance = [eye = look.Position().XY(), asked](const Ref<Object>& item) {
            return item == asked ? 0 : (item->GetTransform().Position().XY() - eye).Length();
        };
        std::ranges::sort(items, {}, distance);
        obstacles.clear();
        for (const Ref<Object>& item : items) {
            if (!IsLevelOnTop()) {
                break;
            }
            const std::string obstacle = item ? ShowAndTap(item) : "it is gone";
            if (obstacle.empty()) {
                return true;
            }
            obstacles += fmt::format("\n  {}: {}", item ? item->Name() : "?", obstacle);
        }
        if (IsLevelOnTop()) { // from nearby, what lies in a corner moves out from under the widgets
            hand.Pinch(Screen::Size() / 2, Screen::Size().x * 0.2f, Screen::Size().x * 0.4f, 0.3);
        }
    }
    throw InvalidOperation("nothing of what is left can be reached:" + obstacles);
}

std::string LevelPlayer::ShowAndTap(const Ref<Object>& item) const
{
    BringIntoSight(item);
    const auto isFound = [&] {
        const std::vector<Ref<Object>> left = Level().ItemsInReach();
        return !item || std::ranges::find(left, item) == left.end();
    };
    std::string obstacle;
    for (const Vector2 pixel : item ? PointsOn(PixelsOf(*item)) : std::vector<Vector2>()) {
        obstacle = ObstacleAt(*item, pixel);
        if (obstacle.empty()) {
            hand.Tap(pixel);
            for (int frame = 0; frame < 30 && !isFound(); ++frame) {
                hand.Wait(Hand::FrameLength);
            }
            return isFound() ? "" : "a tap on it does nothing";
        }
    }
    return obstacle;
}

void LevelPlayer::BringIntoSight(const Ref<Object>& item) const
{
    constexpr int Tries = 30;
    const Vector2 screen = Screen::Size(), middle = screen / 2;
    for (int i = 0; i < Tries && item && IsLevelOnTop(); ++i) {
        const Rect pixels = PixelsOf(*item);
        const Vector2 place = pixels.Center(), eye = Camera::Main()->GetTransform().Position().XY();
        if ((place - middle).Length() > 1.5f * screen.y
            && Camera::Main()->Size() < GameTouchManager::Instance()->GetMaxScale() * 0.7f) {
            hand.Pinch(middle, screen.x * WideFingers, screen.x * NarrowFingers, 0.3);
        } else if (!Comfortable().Contains(place)) {
            const float reach = screen.x * 0.38f; // of one swipe
            Vector2 way = middle - place;
            way = way.Length() > reach ? way * (reach / way.Length()) : way;
            hand.Drag(middle - way / 2, middle + way / 2, 0.15);
            if ((Camera::Main()->GetTransform().Position().XY() - eye).Length() < 0.001f) {
                break; // the edge of the picture
            }
        } else if (std::min(pixels.width, pixels.height) < FingerSize
            && Camera::Main()->Size() > GameTouchManager::Instance()->minScale * 1.1f) {
            hand.Pinch(middle, screen.x * NarrowFingers, screen.x * WideFingers, 0.3);
        } else {
            break;
        }
    }
}

void LevelPlayer::AnswerPopups() const
{
    constexpr double LongEnough = 2; // seconds
    WaitUntil(&IsFree, "a free moment"); // what was found may still fly
    for (double waited = 0; !IsLeadingOut() && !IsLevelOnTop(); waited += 0.5) {
        if (waited > Patience) {
            throw InvalidOperation("'" + ViewMgr::GetTopView()->ClassName() + "' doesn't close");
        }
        const Ref<vistoro::ViewBase> top = ViewMgr::GetTopView();
        const Ref<Button> button = MainButton(top->GetObject());
        hand.Tap(button ? ScreenCenter(button->GetObject()) : Screen::Size() / 2);
        hand.Wait(0.5);
        if (LevelManager::LoadType() != LevelManager::ELoadType::Loaded) {
            return; // the answer has led out of the level
        }
        WaitIdle();
        if (waited > LongEnough && ViewMgr::GetTopView() == top) {
            top->CloseSelf(); // its button leads elsewhere: to a web page, for example
            WaitIdle();
        }
    }
}

} // namespace player
