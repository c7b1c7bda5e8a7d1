#include "support/TestApp.h"

#include "engine/app/Clock.h"
#include "engine/types/Type.h"

namespace engine {
namespace {

class Host : public Component {
public:
    static void Describe(Type<Host>& type) { type.Base<Component>(); }
};

class RoutineTest : public test::AppTest {
protected:
    RoutineTest() : host(Object::Create("host")->AddComponent<Host>()) { }
    Ref<Host> host;
};

struct CleanUp {
    std::string* log;
    ~CleanUp() { *log += "~"; }
};

Task<> Walk(std::string* log)
{
    const CleanUp atEnd { log };
    *log += "a";
    co_await Frames(0);
    *log += "b";
    co_await Frames(1);
    *log += "c";
    co_await Seconds(0);
    *log += "d";
    co_await Frames(2);
    *log += "e";
}

TEST_F(RoutineTest, RunsAtOnceAndWaitsExactly)
{
    std::string log;
    host->StartRoutine(Walk(&log));
    EXPECT_EQ(log, "ab");
    Step();
    EXPECT_EQ(log, "abc");
    Step();
    EXPECT_EQ(log, "abcd");
    Step();
    EXPECT_EQ(log, "abcd");
    Step();
    EXPECT_EQ(log, "abcde~");
}

TEST_F(RoutineTest, EndsForGoodWithItsObject)
{
    std::string log;
    host->StartRoutine(Walk(&log));
    host->SetEnabled(false); // the component alone does not matter
    Step();
    EXPECT_EQ(log, "abc");
    host->GetObject().SetActive(false);
    EXPECT_EQ(log, "abc~");
    host->GetObject().SetActive(true);
    Step(10);
    EXPECT_EQ(log, "abc~");
}

TEST_F(RoutineTest, NothingFiresOnceItsObjectIsDestroyed)
{
    std::string log;
    host->StartRoutine(Walk(&log));
    Destroy(Ref<Object>(&host->GetObject()));
    Step(); // due in this very frame
    EXPECT_EQ(log, "ab~");
}

Task<> DestroyOwner(Ref<Host> host, std::string* log)
{
    const CleanUp atEnd { log };
    co_await Frames(1);
    DestroyNow(Ref<Object>(&host->GetObject()));
    *log += "still running";
    co_await Frames(1);
    *log += "never";
}

TEST_F(RoutineTest, MayDestroyItsOwnOwner)
{
    std::string log;
    host->StartRoutine(DestroyOwner(host, &log));
    Step(5);
    EXPECT_EQ(log, "still running~");
}

Task<> CloseItself(Ref<Host> host, std::string* log)
{
    const CleanUp atEnd { log };
    host->GetObject().SetActive(false);
    *log += "closed";
    co_await Frames(0); // over at once, but not for one who has ended
    *log += "never";
}

TEST_F(RoutineTest, OneThatHasEndedItselfGetsNoFurther)
{
    std::string log;
    EXPECT_FALSE(host->StartRoutine(CloseItself(host, &log)).IsRunning());
    EXPECT_EQ(log, "closed~");
}

Task<int> Answer(int value)
{
    co_await Frames(1);
    if (value < 0) {
        throw ArgumentFailure("negative", "value");
    }
    co_return value;
}

Task<> Sum(int* sum)
{
    for (int i = 0; i < 3; ++i) {
        Task<int> answer = Answer(i);
        *sum += co_await answer;
    }
    try {
        Task<int> answer = Answer(-1);
        *sum += co_await answer;
    } catch (const ArgumentFailure&) {
        *sum += 100;
    }
}

Task<> AwaitRoutine(Routine other, std::string* log)
{
    try {
        co_await other;
    } catch (const Failure& failure) {
        *log = failure.what();
    }
}

Task<> Fail()
{
    co_await Frames(2);
    throw InvalidOperation("broken");
}

TEST_F(RoutineTest, ValuesAndFailuresReachTheOneWhoWaits)
{
    int sum = 0;
    Start(Sum(&sum));
    Step(5);
    EXPECT_EQ(sum, 103);

    std::string log;
    Start(AwaitRoutine(Start(Fail()), &log));
    Step(4);
    EXPECT_EQ(log, "broken");

    Start(Fail());
    Step(4);
    EXPECT_EQ(TakeComplaints(), std::vector<std::string> { "broken" });
}

Task<> AwaitTwice(std::string* log)
{
    Task<int> answer = Answer(1);
    *log += std::to_string(co_await answer);
    try {
        *log += std::to_string(co_await answer);
    } catch (const InvalidOperation&) {
        *log += "used up";
    }
}

Task<> AwaitBrokenCondition()
{
    co_await Until([]() -> bool { throw InvalidOperation("no condition"); });
}

// What the compiler would free twice is refused inside `co_await`, and nothing else.
static_assert(decltype(Until([text = std::string()] { return text.empty(); }))::NeedsName);
static_assert(decltype(OnThread([text = std::string()] {}))::NeedsName);
static_assert(!decltype(Until([number = 1] { return number > 0; }))::NeedsName);

TEST_F(RoutineTest, WhatCannotBeAwaitedSaysSo)
{
    std::string log;
    Start(AwaitTwice(&log));
    Step(2);
    EXPECT_EQ(log, "1used up");
    EXPECT_THROW(Start(Task<>()), InvalidOperation);

    Start(AwaitRoutine(Start(AwaitBrokenCondition()), &log));
    Step(2);
    EXPECT_EQ(log, "no condition");
}

TEST_F(RoutineTest, AFailureIsLoggedWhenTheOneWhoWaitedIsGone)
{
    std::string log;
    Start(AwaitRoutine(Start(Fail()), &log)).Stop();
    Step(3);
    EXPECT_EQ(TakeComplaints(), std::vector<std::string> { "broken" });
}

struct LastWords {
    ~LastWords()
    {
        if (App::IsRunning()) { // a destructor that still uses the engine
            Start(Tick());
            Object::Create("late");
        }
    }
    static Task<> Tick() { co_await Frames(1); }
};

Task<> WaitForever()
{
    const LastWords atEnd;
    co_await Until([] { return false; });
}

TEST_F(RoutineTest, TheProgramMayEndWhileTasksWait)
{
    Start(WaitForever());
    Restart();
    EXPECT_FALSE(Scenes::FindObject("late"));
}

Task<> ManyInOneCall(int* count)
{
    for (int i = 0; i < 200000; ++i) {
        co_await Frames(0);
        ++*count;
    }
}

TEST_F(RoutineTest, LongLoopsNeedNoStack)
{
    int count = 0;
    Start(ManyInOneCall(&count));
    EXPECT_EQ(count, 200000);
}

Task<> Tick(Seconds shared, int* count)
{
    co_await shared;
    ++*count;
}

TEST_F(RoutineTest, TimeScaleZeroStopsAllDelaysAndAWaitMayBeShared)
{
    int count = 0;
    const Seconds half(0.5);
    Start(Tick(half, &count));
    Clock::SetScale(0);
    Step(10, 1);
    EXPECT_EQ(count, 0);
    Clock::SetScale(1);
    Start(Tick(half, &count));
    Step(1, 0.4);
    EXPECT_EQ(count, 0);
    Step(1, 0.2);
    EXPECT_EQ(count, 2);
}

Task<> Work(std::string* log)
{
    int result = 0;
    OnThread work([&result] { result = 42; });
    co_await work;
    *log += std::to_string(result);
    OnThread failing([] { throw FileFailure("no disk"); });
    try {
        co_await failing;
    } catch (const FileFailure& failure) {
        *log += failure.what();
    }
}

TEST_F(RoutineTest, OtherThreadsAnswerInLaterFrames)
{
    std::string log;
    Start(Work(&log));
    EXPECT_EQ(log, "");
    EXPECT_TRUE(app->StepUntil([&] { return log == "42no disk"; }, 1000));
}

} // namespace
} // namespace engine
