#include "support/TestApp.h"

#include "engine/scene/Template.h"
#include "engine/types/Type.h"

namespace engine {
namespace {

std::vector<std::string> calls;

/// Writes down every callback that it gets.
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
    void OnUpdate() override
    {
        Note("update");
        if (onUpdate) {
            onUpdate();
        }
    }
    void OnLateUpdate() override { Note("late"); }
    void OnDisable() override { Note("disable"); }
    void OnDestroy() override { Note("destroy"); }

    Ref<Object> other;
    std::function<void()> onUpdate;

private:
    void Note(const char* callback) { calls.push_back(GetObject().Name() + "." + callback); }
};

using Calls = std::vector<std::string>;

class LifeCycleTest : public test::AppTest {
protected:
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
    a->onUpdate = [&] {
        a->onUpdate = nullptr;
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
    a->onUpdate = [] { throw InvalidOperation("always"); };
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
    a->onUpdate = [&] {
        DestroyNow(Ref<Object>(&a->GetObject()));
        EXPECT_THROW(a->GetObject(), NullReference);
        EXPECT_FALSE(Scenes::FindObject("a"));
    };
    Take();
    Step();
    EXPECT_EQ(Take(),
        (Calls { "a.start", "child.start", "a.update", "a.disable", "a.destroy", "child.disable", "child.destroy" }));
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
