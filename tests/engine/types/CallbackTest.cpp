#include "engine/types/Callback.h"

#include <gtest/gtest.h>

#include <memory>
#include <string>

namespace engine {
namespace {

class Speaker : public Tracked {
public:
    explicit Speaker(std::string* log) : log(log) { }
    void Say(int number) { *log += std::to_string(number); }
    void Shout(int number) { *log += std::to_string(number) + "!"; }
    Callback<void(int)> AsItSeesItself() { return { this, &Speaker::Say }; }

private:
    std::string* log;
};

class LoudSpeaker : public Speaker {
    using Speaker::Speaker;
};

class CallbackTest : public ::testing::Test {
protected:
    std::string log;
    std::unique_ptr<LoudSpeaker> speaker = std::make_unique<LoudSpeaker>(&log);
    Event<int> event;
};

TEST_F(CallbackTest, AFreshCopyRemovesAListener)
{
    event.Add({ speaker.get(), &Speaker::Say });
    event.Add({ speaker.get(), &Speaker::Shout });
    event.Add({ speaker.get(), &Speaker::Say });
    event(1);
    EXPECT_EQ(log, "11!1");
    event.Remove(speaker->AsItSeesItself()); // the same object under its base's name
    event(2);
    EXPECT_EQ(log, "11!122!");
    LoudSpeaker other(&log);
    event.Remove({ &other, &Speaker::Say });
    event.Remove([](int) {});
    event(3);
    EXPECT_EQ(log, "11!122!33!");
}

TEST_F(CallbackTest, NobodyIsCalledAfterTheEnd)
{
    const Callback<void(int)> say { speaker.get(), &Speaker::Say };
    event.Add(say);
    event.Add({ speaker.get(), [this](int) { log += "owned"; } });
    event.Add([this](int) { speaker.reset(); });
    event.Add({ speaker.get(), &Speaker::Shout });
    event(1);
    EXPECT_EQ(log, "1owned");
    say(2);
    event(2);
    EXPECT_EQ(log, "1owned");
    const LoudSpeaker next(&log); // perhaps at the same place in memory
    EXPECT_FALSE(say.IsAlive());
}

TEST_F(CallbackTest, ListenersMayChangeTheListMeanwhile)
{
    event.Add([this](int number) {
        if (number == 1) {
            event.Clear();
            event.Add({ speaker.get(), &Speaker::Shout });
        }
    });
    event.Add({ speaker.get(), &Speaker::Say });
    event(1);
    EXPECT_EQ(log, "1"); // those who listened when it began
    event(2);
    EXPECT_EQ(log, "12!");
}

} // namespace
} // namespace engine
