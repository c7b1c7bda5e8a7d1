#include "core/EventMgr.h"
#include "support/TestApp.h"

namespace vistoro {
namespace {

using engine::test::AppTest;

struct Ping : GameEvent {
    explicit Ping(int value = 0) : value(value) { }
    int value;
};

/// Writes down in a shared list what it hears.
class Listener : public engine::Tracked {
public:
    Listener(std::string name, std::string& heard) : name(std::move(name)), heard(heard) { }
    void OnPing(const Ping&) { heard += name; }
    void OnPingOnce(const Ping&)
    {
        heard += name;
        EventMgr::Instance().RemoveListener<Ping>({ this, &Listener::OnPingOnce });
    }
    void Fail(const Ping&) { throw engine::InvalidOperation("no ears"); }
    void OnAny(const GameEvent&) { heard += "*"; }

    std::string name;
    std::string& heard;
};

class EventMgrTest : public AppTest {
protected:
    std::string heard;
    Listener a { "a", heard }, b { "b", heard };
};

TEST_F(EventMgrTest, CallsEachHandlerOnceInOrderUntilItIsRemoved)
{
    EventMgr& events = EventMgr::Instance();
    events.AddListener<Ping>({ &a, &Listener::OnPing });
    events.AddListener<Ping>({ &b, &Listener::OnPingOnce });
    events.AddListener<Ping>({ &a, &Listener::OnPing });
    events.AddListener<GameEvent>({ &a, &Listener::OnAny }); // hears no subclass
    events.Raise(Ping());
    EXPECT_EQ(heard, "ab");
    events.Raise(Ping());
    EXPECT_EQ(heard, "aba");

    const Ping ping;
    events.Raise(static_cast<const GameEvent&>(ping)); // delivered as what it is
    EXPECT_EQ(heard, "abaa");
    events.RemoveListener<Ping>({ &a, &Listener::OnPing });
    events.Raise(Ping());
    EXPECT_EQ(heard, "abaa");
}

TEST_F(EventMgrTest, FailureEndsOneRaiseAndGoneObjectsAreSkipped)
{
    EventMgr& events = EventMgr::Instance();
    {
        Listener gone("x", heard);
        events.AddListener<Ping>({ &gone, &Listener::OnPing });
    }
    events.AddListener<Ping>({ &a, &Listener::OnPing });
    events.AddListener<Ping>({ &a, &Listener::Fail });
    events.AddListener<Ping>({ &b, &Listener::OnPing });
    events.Raise(Ping());
    EXPECT_EQ(heard, "a");
    EXPECT_EQ(TakeComplaints(), std::vector<std::string> { "no ears" });
    events.RemoveListener<Ping>({ &a, &Listener::Fail });
    events.Raise(Ping());
    EXPECT_EQ(heard, "aab");
}

} // namespace
} // namespace vistoro
