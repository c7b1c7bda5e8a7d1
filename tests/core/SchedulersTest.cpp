#include "core/CoroutineTools.h"
#include "core/Loom.h"
#include "engine/app/Clock.h"
#include "engine/async/MainThread.h"
#include "support/TestApp.h"

#include <atomic>
#include <thread>

namespace vistoro {
namespace {

class SchedulersTest : public engine::test::AppTest {
protected:
    engine::Action Note(char name)
    {
        return engine::Action([this, name] { calls += name; });
    }
    std::string TakeCalls() { return std::exchange(calls, {}); }

    engine::Ref<CoroutineTools> tools = CoroutineTools::Instance();
    std::string calls;
};

TEST_F(SchedulersTest, APassSkipsWhoMovesIntoTheFreePlace)
{
    engine::Action a, b = Note('b'), c = Note('c');
    a = engine::Action([&] {
        calls += 'a';
        tools->RemoveUpdateFunction(a);
        tools->AddUpdateFunction(c); // runs in this very pass
    });
    tools->AddUpdateFunction(a);
    tools->AddUpdateFunction(b);
    tools->AddUpdateFunction(b);
    Step();
    EXPECT_EQ(TakeCalls(), "ac");
    Step();
    EXPECT_EQ(TakeCalls(), "bc");
}

TEST_F(SchedulersTest, AFailingCallbackIsReportedAndDropped)
{
    tools->AddUpdateFunction(engine::Action([] { throw engine::InvalidOperation("frame"); }));
    tools->AddUpdateFunction(Note('b'));
    tools->AddAction([](bool&) { throw engine::InvalidOperation("repeated"); });
    tools->AddAction([this](bool& isFinished) { isFinished = (calls += 'r').size() > 3; });
    CoroutineTools::StartActionOnMainThread([] { throw engine::InvalidOperation("queued"); });
    CoroutineTools::StartActionOnMainThread(Note('q'));
    Loom::QueueOnMainThread([] { throw engine::InvalidOperation("loom"); });
    Loom::QueueOnMainThread(Note('l'));
    Step(4);
    EXPECT_EQ(TakeComplaints().size(), 4u);
    EXPECT_EQ(std::count(calls.begin(), calls.end(), 'r'), 2);
    EXPECT_EQ(std::count(calls.begin(), calls.end(), 'b'), 3);
    EXPECT_NE(calls.find('q'), calls.npos);
    EXPECT_NE(calls.find('l'), calls.npos);
}

TEST_F(SchedulersTest, SecondsAreGameTimeAndTheExcessIsDropped)
{
    const engine::Action tick = Note('t');
    tools->AddPerSecondUpdateFunction(tick);
    engine::Clock::SetScale(0);
    Step(2, 5);
    EXPECT_EQ(TakeCalls(), "");
    engine::Clock::SetScale(1);
    Step(1, 2.5);
    EXPECT_EQ(TakeCalls(), "t");
    Step(1, 0.75);
    EXPECT_EQ(TakeCalls(), "");
    Step(1, 0.25);
    EXPECT_EQ(TakeCalls(), "t");

    tools->RemovePerSecondUpdateFunction(tick);
    Step(2, 1);
    tools->AddPerSecondUpdateFunction(tick);
    Step(1, 1);
    EXPECT_EQ(TakeCalls(), "t");
}

TEST_F(SchedulersTest, OneQueueGivesAnActionAFrameTheOtherAllAtOnce)
{
    std::thread([this] {
        for (const char name : { '1', '2', '3' }) {
            CoroutineTools::StartActionOnMainThread(Note(name));
            Loom::QueueOnMainThread(Note(static_cast<char>(name + 16)));
        }
        Loom::QueueOnMainThread(Note('z'), 1);
    }).join();
    Step();
    const std::string first = TakeCalls();
    EXPECT_EQ(first.substr(0, 3), "ABC");
    Step(3);
    EXPECT_EQ(first + TakeCalls(), "ABC123");
    Step(1, 1);
    EXPECT_EQ(TakeCalls(), "z");
}

TEST_F(SchedulersTest, BackgroundRunsAreLimitedAndSurviveFailures)
{
    std::atomic<int> running = 0, most = 0, done = 0;
    for (int i = 0; i < 30; ++i) {
        Loom::RunAsync([&] {
            const int now = ++running;
            for (int seen = most; now > seen && !most.compare_exchange_weak(seen, now);) { }
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            --running;
            ++done;
            throw engine::InvalidOperation("background");
        });
    }
    EXPECT_TRUE(app->StepUntil([&] { return done == 30; }));
    engine::OutsideWork::WaitForEnd(5);
    EXPECT_LE(most, Loom::maxThreads);
    EXPECT_EQ(TakeComplaints().size(), 30u);
}

} // namespace
} // namespace vistoro
