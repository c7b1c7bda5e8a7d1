#include "engine/app/App.h"

#include "engine/anim/Animator.h"
#include "engine/anim/SkeletonGraphic.h"
#include "engine/anim/Tween.h"
#include "engine/app/Clock.h"
#include "engine/app/EngineTypes.h"
#include "engine/app/FramePacer.h"
#include "engine/app/Log.h"
#include "engine/app/Window.h"
#include "engine/assets/Assets.h"
#include "engine/async/MainThread.h"
#include "engine/async/Routine.h"
#include "engine/audio/Mixer.h"
#include "engine/console/Overlay.h"
#include "engine/input/TouchFeed.h"
#include "engine/input/TypedInput.h"
#include "engine/input/WindowInput.h"
#include "engine/render/Camera.h"
#include "engine/render/Painter.h"
#include "engine/render/ParticleEmitter.h"
#include "engine/render/Texture.h"
#include "engine/render/WorldRenderer.h"
#include "engine/scene/SceneLoop.h"
#include "engine/storage/Files.h"
#include "engine/storage/FolderLock.h"
#include "engine/storage/Folders.h"
#include "engine/text/GlyphPages.h"
#include "engine/types/Failure.h"
#include "engine/ui/FollowConstraint.h"
#include "engine/ui/InterfaceRenderer.h"
#include "engine/ui/Layout.h"
#include "engine/ui/PointerDispatcher.h"
#include "engine/ui/Selectable.h"

#include <array>
#include <atomic>
#include <cassert>
#include <malloc.h>

namespace engine {

namespace {

App* current = nullptr;
std::atomic<bool> isQuitting;

/// Calls everybody in a list of notices; one may ask for more of them meanwhile.
template <class... Value> void Tell(const std::vector<std::function<void(Value...)>> notices, Value... value)
{
    for (const auto& notice : notices) {
        App::Guard([&] { notice(value...); });
    }
}

/// Left alone, the allocator learns from each freed picture to keep the next one's memory: after
/// a dozen maps that is three times what one needs. So pictures always go back at once, and
/// the smaller pieces that every frame takes and returns stay.
void KeepMemoryFlat()
{
    mallopt(M_MMAP_THRESHOLD, 1 << 20);
    mallopt(M_TRIM_THRESHOLD, 64 << 20);
}

Task<> OpenFirstScene()
{
    const AppOptions& options = App::Current().Options();
    if (options.beforeFirstScene) {
        App::Guard(options.beforeFirstScene);
    }
    if (!options.firstScene.empty()) {
        Task<Ref<Scene>> scene = Scenes::Load(options.firstScene);
        co_await scene;
    }
    if (options.afterFirstScene) {
        App::Guard(options.afterFirstScene);
    }
}

Task<> ShowIcon()
{
    const AssetLoad icon = Assets::Load<Texture>(App::Current().Options().icon);
    co_await icon;
    if (const Ref<Texture> texture = icon.Get<Texture>()) {
        Window::SetIcon(texture->Read());
    }
}

} // namespace

struct App::Inner {
    AppOptions options;
    FolderLock dataLock; // until the last file is written
    std::array<std::unique_ptr<Slot>, 1024> slots; // never moves: other threads look into it
    std::vector<int> slotOrder; // of their creation
    std::vector<std::function<void(bool)>> focusNotices, pauseNotices;
    std::vector<std::function<void()>> quitNotices;
    bool hasFocus = true;
    bool hasBegun = false;
    bool hasEnded = false; // after the quit callbacks no game code runs
};

App::App(AppOptions options) : inner(std::make_unique<Inner>())
{
    if (current != nullptr) {
        throw InvalidOperation("Another program runs already");
    }
    KeepMemoryFlat();
    current = this;
    isQuitting = false;
    inner->options = std::move(options);
    Clock::Reset();
    MainThread::Begin();
    RegisterEngineTypes();
    try {
        Files::BeginAnew();
        Folders::Prepare();
        if (!inner->dataLock.Take(Folders::Persistent())) {
            throw InvalidOperation(Options().title + " is running already.");
        }
        ThreadPool::Run([folder = Folders::Persistent()] { Files::RemoveUnfinished(folder); });
        Window::Open();
        WindowInput::Begin();
        Camera::Interface();
    } catch (...) {
        End();
        throw;
    }
}

App::~App()
{
    isQuitting = true;
    if (!inner->hasEnded) {
        SceneLoop::DestroyEverything();
    }
    End();
}

void App::End()
{
    // What ends may still ask for the state of a module that has ended: that begins anew, and ends next.
    while (!inner->slotOrder.empty()) {
        const int latest = inner->slotOrder.back();
        inner->slotOrder.pop_back();
        inner->slots[latest].reset();
    }
    OutsideWork::WaitForEnd(0); // a job may use what the process destroys as it exits
    Files::FinishWriting();
    current = nullptr;
}

App& App::Current()
{
    if (current == nullptr) {
        throw InvalidOperation("No program runs");
    }
    return *current;
}

bool App::IsRunning()
{
    return current != nullptr;
}

const AppOptions& App::Options() const
{
    return inner->options;
}

int App::NextSlot()
{
    static int count = 0;
    return count++;
}

App::Slot* App::SlotAt(int index)
{
    return Current().inner->slots.at(index).get();
}

App::Slot* App::KeepSlot(int index, Slot* made)
{
    assert(MainThread::IsCurrent());
    Inner& inner = *Current().inner;
    inner.slotOrder.push_back(index);
    inner.slots[index].reset(made);
    return made;
}

bool App::Guard(const std::function<void()>& code)
{
    try {
        code();
        return true;
    } catch (...) {
        Log::Exception(std::current_exception());
        return false;
    }
}

void App::Step(double seconds)
{
    if (inner->hasEnded) {
        return;
    }
    if (!inner->hasBegun) {
        inner->hasBegun = true;
        Start(OpenFirstScene());
        if (inner->options.hasWindow && !inner->options.icon.empty()) {
            Start(ShowIcon());
        }
    }
    // 1: input and time
    Window::HandleEvents();
    Clock::Advance(seconds);
    TouchFeed::Settle();
    Overlay::TakeInput();
    TypedInput::Settle();
    // 2: what other threads have posted, and what has loaded
    MainThread::RunPosted();
    Assets::RunLoads();
    // 3: touches and keys reach the views
    Overlay::Run();
    TypedInput::Deliver();
    PointerDispatcher::Run();
    // 4: components, in the order in which they became active
    SceneLoop::RunUpdates();
    // 5: tasks whose wait is over
    Routines::ResumeDue();
    // 6: everything that moves by itself
    Tweens::Advance();
    Animator::AdvanceAll();
    SkeletonGraphic::AdvanceAll();
    ParticleEmitter::AdvanceAll();
    GlyphPages::BeginFrame();
    // 7: components that follow the others
    SceneLoop::RunLateUpdates();
    Selectable::MovePressed();
    // 8: destroyed objects go; the rest is laid out and drawn
    SceneLoop::RemoveDestroyed();
    Layout::RunDue();
    FollowConstraint::RunAll();
    if (inner->options.draws && inner->options.drawsEachFrame) {
        Draw();
    }
    if (isQuitting) {
        Tell(inner->quitNotices);
        inner->hasEnded = true;
    }
}

void App::Draw()
{
    Painter::Begin();
    WorldRenderer::Draw();
    InterfaceRenderer::Draw();
    Overlay::Draw();
    if (Painter::End()) {
        Window::Show();
    }
}

bool App::StepUntil(const std::function<bool()>& condition, double limitSeconds)
{
    constexpr double FrameLength = 1.0 / 60;
    for (double passed = 0; passed <= limitSeconds; passed += FrameLength) {
        if (condition()) {
            return true;
        }
        OutsideWork::WaitForEnd(FrameLength);
        Step(FrameLength);
    }
    return condition();
}

void App::Run()
{
    FramePacer pacer(Window::FrameInterval());
    while (!inner->hasEnded) {
        if (Window::IsMinimised() && !isQuitting) {
            Mixer::SetPaused(true);
            while (Window::IsMinimised() && !isQuitting) {
                Window::WaitForEvents();
            }
            Mixer::SetPaused(false);
            pacer.Restart();
        }
        pacer.SetInterval(Window::FrameInterval());
        Step(pacer.WaitForFrame());
    }
}

void App::Quit()
{
    isQuitting = true;
}
bool App::IsQuitting()
{
    return isQuitting;
}

void App::OnFocus(std::function<void(bool)> notice)
{
    Current().inner->focusNotices.push_back(std::move(notice));
}
void App::OnPause(std::function<void(bool)> notice)
{
    Current().inner->pauseNotices.push_back(std::move(notice));
}
void App::OnQuit(std::function<void()> notice)
{
    Current().inner->quitNotices.push_back(std::move(notice));
}

void App::SetFocus(bool hasFocus)
{
    if (inner->hasFocus == hasFocus || inner->hasEnded) {
        return;
    }
    inner->hasFocus = hasFocus;
    if (hasFocus) {
        Tell(inner->pauseNotices, false);
        Tell(inner->focusNotices, true);
    } else {
        Tell(inner->focusNotices, false);
        Tell(inner->pauseNotices, true);
    }
}

} // namespace engine
