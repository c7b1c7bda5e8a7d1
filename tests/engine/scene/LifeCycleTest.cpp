#include "support/TestApp.h"

#include "engine/scene/Template.h"
#include "engine/types/Type.h"

#include <map>

namespace engine {
namespace {

std::vector<std::string> calls;

/// Writes down every callback that it gets, then does what the test wants there.
class Witness : public Component {
public:
    static void Describe(Type<Witness>& type)
    {
        type.Base<Component>();
        type.Field("friend", &Witness::other);
    }
    void OnCreate() override { Note("create"); }
    void OnEnable() override { Note("enable"); }
    void OnStart() override { Note("start"); }
    void OnUpdate() override { Note("update"); }
    void OnLateUpdate() override { Note("late"); }
    void OnDisable() override { Note("disable"); }
    void OnDestroy() override { Note("destroy"); }

    Ref<Object> other;
    std::map<std::string, std::function<void()>> on;

private:
    void Note(const char* callback)
    {
        calls.push_back(GetObject().Name() + "." + callback);
        if (const std::function<void()> act = on[callback]) {
            act();
        }
    }
};

using Calls = std::vector<std::string>;

class LifeCycleTest : public test::AppTest {
protected:
    LifeCycleTest() { calls.clear(); } // the end of the program before this one was written down too
    Calls Take() { return std::exchange(calls, {}); }
    Ref<Witness> Make(std::string name, const Ref<Object>& parent = {})
    {
        return Object::Create(std::move(name), parent)->AddComponent<Witness>();
    }
};

TEST_F(LifeCycleTest, CallbacksComeInOrderAndOnce)
{
    const Ref<Witness> a = Make("a");
    EXPECT_EQ(Take(), (Calls { "a.create", "a.enable" }));
    Step();
    EXPECT_EQ(Take(), (Calls { "a.start", "a.update", "a.late" }));

    a->GetObject().SetActive(true); // no change, no callback
    a->SetEnabled(false);
    Step();
    EXPECT_EQ(Take(), Calls { "a.disable" });
    a->SetEnabled(true);
    Step();
    EXPECT_EQ(Take(), (Calls { "a.enable", "a.update", "a.late" }));

    Destroy(Ref<Object>(&a->GetObject()));
    EXPECT_FALSE(a);
    EXPECT_EQ(a->GetObject().Name(), "a"); // still readable in this frame
    EXPECT_EQ(Take(), Calls());
    Step();
    EXPECT_EQ(Take(), (Calls { "a.disable", "a.destroy" }));
    EXPECT_THROW(a->GetObject(), NullReference);
}

TEST_F(LifeCycleTest, InactiveObjectsWaitAndAreNeverDestroyedUncreated)
{
    const Ref<Object> parent = Object::Create("parent");
    parent->SetActive(false);
    Make("child", parent);
    Step();
    EXPECT_EQ(Take(), Calls());
    DestroyNow(parent);
    EXPECT_EQ(Take(), Calls());
}

TEST_F(LifeCycleTest, ThoseMadeDuringUpdatesJoinLate)
{
    const Ref<Witness> a = Make("a");
    a->on["update"] = [&] {
        a->on["update"] = nullptr;
        Make("b");
    };
    Take();
    Step();
    EXPECT_EQ(Take(), (Calls { "a.start", "a.update", "b.create", "b.enable", "b.start", "a.late", "b.late" }));
    Step();
    EXPECT_EQ(Take(), (Calls { "a.update", "b.update", "a.late", "b.late" }));
}

TEST_F(LifeCycleTest, ThrowingInEveryFrameStopsNobodyElse)
{
    const Ref<Witness> a = Make("a");
    Make("b");
    a->on["update"] = [] { throw InvalidOperation("always"); };
    Take();
    Step(2);
    EXPECT_EQ(std::count(calls.begin(), calls.end(), "b.update"), 2);
    EXPECT_EQ(TakeComplaints(), (Calls { "always", "always" }));
    Take();
}

TEST_F(LifeCycleTest, DestroyingAtOnceInsideItsOwnCallback)
{
    const Ref<Witness> a = Make("a");
    Make("child", &a->GetObject());
    a->on["update"] = [&] {
        DestroyNow(Ref<Object>(&a->GetObject()));
        EXPECT_THROW(a->GetObject(), NullReference);
        EXPECT_FALSE(Scenes::FindObject("a"));
    };
    Take();
    Step();
    EXPECT_EQ(Take(),
        (Calls { "a.start", "child.start", "a.update", "a.disable", "a.destroy", "child.disable", "child.destroy" }));
}

TEST_F(LifeCycleTest, WhatIsDestroyedBeforeItsParentEndsOnceAndWithIt)
{
    for (const bool atOnce : { false, true }) {
        const Ref<Object> parent = Object::Create("parent");
        const Ref<Witness> a = Make("a", parent), b = Make("b", &a->GetObject()), c = Make("c", parent);
        Take();
        Destroy(b);
        Destroy(Ref<Object>(&b->GetObject()));
        Destroy(Ref<Object>(&c->GetObject()));
        atOnce ? DestroyNow(Ref<Object>(&a->GetObject())) : Destroy(Ref<Object>(&a->GetObject()));
        Step();
        Calls ended = Take();
        std::ranges::sort(ended);
        EXPECT_EQ(ended, (Calls { "a.destroy", "a.disable", "b.destroy", "b.disable", "c.destroy", "c.disable" }));
        EXPECT_EQ(parent->ChildCount(), 0);
    }
}

TEST_F(LifeCycleTest, SomeEndInsideTheirOwnFirstCallbacks)
{
    const std::vector<std::pair<const char*, std::function<void(Ref<Object>)>>> ways {
        { "deactivated", [](const Ref<Object>& object) { object->SetActive(false); } },
        { "destroyed", [](const Ref<Object>& object) { Destroy(object); } },
        { "destroyed at once", [](const Ref<Object>& object) { DestroyNow(object); } },
        { "moved away",
            [](const Ref<Object>& object) { object->SetParent(Scenes::FindObject("shelf")->Find("off")); } },
    };
    const Ref<Object> shelf = Object::Create("shelf"), off = Object::Create("off", shelf);
    off->SetActive(false);
    for (const auto& [name, end] : ways) {
        for (const std::string callback : { "create", "enable" }) {
            for (const bool endsParent : { false, true }) {
                SCOPED_TRACE(std::string(name) + " in " + callback + (endsParent ? ", with its parent" : ""));
                const Ref<Object> parent = Object::Create("parent");
                parent->SetActive(false);
                const Ref<Witness> a = Make("a", parent);
                Make("b", endsParent ? parent : Ref<Object>(&a->GetObject())); // never comes to life
                a->on[callback] = [&, end = end] { end(endsParent ? parent : Ref<Object>(&a->GetObject())); };
                parent->SetActive(true);
                Step();
                Destroy(parent);
                Destroy(off->ChildCount() > 0 ? off->Child(0) : Ref<Object>());
                Step();
                EXPECT_EQ(Take(),
                    callback == "create" ? (Calls { "a.create", "a.destroy" })
                                         : (Calls { "a.create", "a.enable", "a.disable", "a.destroy" }));
            }
        }
    }
}

TEST_F(LifeCycleTest, WhatTheLastCallbacksMakeStartsBeforeItIsDrawn)
{
    const Ref<Witness> a = Make("a");
    a->on["destroy"] = [&] { Make("b"); };
    Step();
    Destroy(Ref<Object>(&a->GetObject()));
    Take();
    Step();
    EXPECT_EQ(Take(), (Calls { "a.disable", "a.destroy", "b.create", "b.enable", "b.start" }));
}

TEST_F(LifeCycleTest, DestroyedChildrenKeepTheirPlaceUntilTheFrameEnds)
{
    const Ref<Object> parent = Object::Create("parent");
    const Ref<Object> a = Object::Create("a", parent), b = Object::Create("b", parent);
    Object::Create("inside", a);
    for (int i = 0; i < parent->ChildCount(); ++i) {
        Destroy(parent->Child(i));
    }
    EXPECT_EQ(parent->ChildCount(), 2);
    EXPECT_TRUE(parent->Children().empty());
    b->SetParent({}); // too late to leave
    Step();
    EXPECT_EQ(parent->ChildCount(), 0);
    EXPECT_THROW(b->Name(), NullReference);
}

TEST_F(LifeCycleTest, LookUpsSeeWhatIsActive)
{
    const Ref<Object> kept = Object::Create("lamp"), room = Object::Create("room"), lamp = Object::Create("lamp", room),
                      bulb = Object::Create("bulb", lamp);
    kept->KeepAlive();
    EXPECT_EQ(Scenes::Active()->FindObject("lamp"), lamp); // the other one is in no scene
    EXPECT_EQ(Scenes::FindObject("lamp/bulb"), bulb);
    EXPECT_EQ(room->Find("lamp/bulb"), bulb);
    lamp->SetActive(false);
    EXPECT_EQ(Scenes::FindObject("lamp"), kept);
    EXPECT_FALSE(Scenes::FindObject("bulb"));
    EXPECT_EQ(room->Find("lamp/bulb"), bulb);
    Destroy(lamp);
    EXPECT_FALSE(room->Find("lamp"));
}

TEST_F(LifeCycleTest, KeptObjectsOutliveTheirScene)
{
    const Ref<Object> room = Object::Create("room"), lamp = Object::Create("lamp", room),
                      bulb = Object::Create("bulb", lamp);
    room->GetTransform().SetLocalPosition({ 5, 0 });
    lamp->KeepAlive();
    bulb->KeepAlive(); // is kept with the lamp
    EXPECT_EQ(bulb->Parent(), lamp);
    EXPECT_EQ(lamp->GetTransform().Position().x, 5);

    // The one who waits for the end of a scene may end with it.
    const Ref<Witness> a = Make("a", room);
    a->StartRoutine(Scenes::Unload(room->GetScene()));
    Step(2);
    EXPECT_FALSE(room);
    EXPECT_TRUE(bulb);
    ASSERT_EQ(Scenes::Loaded().size(), 1u);
    EXPECT_EQ(Scenes::Active(), Scenes::Loaded().front());
    EXPECT_TRUE(Object::Create("next"));
    Take();
}

TEST_F(LifeCycleTest, OldHandlesStayEmptyWhenPlacesAreUsedAgain)
{
    std::vector<Ref<Object>> old;
    for (int round = 0; round < 50; ++round) {
        const Ref<Object> object = Object::Create("item");
        for (const Ref<Object>& handle : old) {
            EXPECT_FALSE(handle);
            EXPECT_FALSE(handle == object);
        }
        old.push_back(object);
        Destroy(object);
        Step();
    }
}

TEST_F(LifeCycleTest, CopiesPointIntoThemselves)
{
    const Ref<Witness> a = Make("a");
    const Ref<Object> inside = Object::Create("inside", &a->GetObject()), outside = Object::Create("outside");
    a->other = inside;
    const Ref<Object> copy = Clone(&a->GetObject());
    EXPECT_EQ(copy->Name(), "a(Clone)");
    EXPECT_EQ(copy->GetComponent<Witness>()->other, copy->Find("inside"));
    a->other = outside;
    EXPECT_EQ(Clone(&a->GetObject())->GetComponent<Witness>()->other, outside);

    const Ref<Object> nested = Clone(&a->GetObject(), inside); // a copy does not copy itself
    EXPECT_EQ(nested->Find("inside")->ChildCount(), 0);
    a->GetObject().SetActive(false);
    Take();
    Clone(&a->GetObject())->SetActive(true);
    EXPECT_EQ(Take().front(), "a(Clone).create");
    Take();
}

TEST_F(LifeCycleTest, MovingKeepsThePlaceInTheWorld)
{
    const Ref<Object> turned = Object::Create("turned"), child = Object::Create("child");
    turned->GetTransform().SetLocalPosition({ 3, 4 });
    turned->GetTransform().SetLocalAngles({ 0, 0, 90 });
    turned->GetTransform().SetLocalScale({ 2, 2, 2 });
    child->GetTransform().SetLocalPosition({ 1, 1, 1 });
    child->SetParent(turned);
    const Vector3 place = child->GetTransform().Position();
    EXPECT_NEAR(place.x, 1, 1e-5);
    EXPECT_NEAR(place.y, 1, 1e-5);
    EXPECT_NEAR(child->GetTransform().WorldScale().x, 1, 1e-5);
    EXPECT_NEAR(std::remainder(child->GetTransform().Angles().z, 360), 0, 1e-3);
    EXPECT_NEAR(child->GetTransform().LocalAngles().z, 270, 1e-3);
    EXPECT_THROW(turned->SetParent(child), ArgumentFailure);
}

} // namespace
} // namespace engine
