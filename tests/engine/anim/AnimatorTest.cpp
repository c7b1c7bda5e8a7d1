#include "support/TestApp.h"

#include "engine/anim/Animator.h"
#include "engine/types/Type.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/RectTransform.h"

namespace engine {
namespace {

class Ears : public Component {
public:
    static void Describe(Type<Ears>& type)
    {
        type.Base<Component>();
        type.Operation("OnStep", &Ears::OnStep);
        type.Operation("OnSwitchOff", &Ears::OnSwitchOff);
    }
    void OnStep() { ++steps; }
    void OnSwitchOff() { GetComponent<Animator>()->SetEnabled(false); }
    int steps = 0;
};

class AnimatorTest : public test::AppTest {
protected:
    AnimatorTest() : root(Object::Create("door")), lid(Object::Create("lid", root)), ears(root->AddComponent<Ears>())
    {
        const auto turn = [](float from, float to, bool loops) {
            auto clip = std::make_unique<AnimationClip>();
            ClipTrack track;
            track.object = "lid";
            track.value = AnimatedValue::Rotation;
            track.keys = { { 0, from }, { 1, to } };
            track.eases = { Ease::Linear };
            clip->tracks = { track };
            clip->loops = loops;
            clip->AfterRead();
            return KeepAsset(std::move(clip));
        };
        closed = turn(0, 10, true);
        opening = turn(10, 90, false);
        open = turn(90, 100, true);
        closed->events = { { 0.5f, "OnStep" } };

        root->SetActive(false);
        animator = root->AddComponent<Animator>();
        using States = std::vector<AnimatorState>;
        const States states { { "Closed", closed, 1, { { "Opening", "isOpen", true, false } } },
            { "Opening", opening, 2, { { "Open", "", true, false } } },
            { "Open", open, 1, { { "Closed", "isOpen", false, true } } } };
        TypeOf<Animator>().VisitFields(&*animator, [&](const Field& field, void* part) {
            if (field.name == "states") {
                field.Set(part, &states);
            }
        });
        root->SetActive(true);
    }
    float Angle() const { return lid->GetTransform().LocalAngles().z; }

    Ref<Object> root, lid;
    Ref<Ears> ears;
    Ref<AnimationClip> closed, opening, open;
    Ref<Animator> animator;
};

TEST_F(AnimatorTest, ParametersChooseTheNextState)
{
    Step(1, 0.4);
    EXPECT_NEAR(Angle(), 4, 1e-3);
    animator->SetBool("isOpen", true);
    Step();
    EXPECT_EQ(animator->State(), "Opening");
    EXPECT_NEAR(Angle(), 10, 1e-3);
    Step(1, 0.25); // at twice the speed
    EXPECT_NEAR(Angle(), 50, 1e-3);
    Step(1, 0.25);
    EXPECT_EQ(animator->State(), "Open");
    animator->SetBool("isOpen", false);
    Step(1, 0.9);
    EXPECT_EQ(animator->State(), "Open"); // plays to its end first
    Step(1, 0.2);
    EXPECT_EQ(animator->State(), "Closed");
}

TEST_F(AnimatorTest, EventsComeOncePerLoop)
{
    Step(1, 0.5);
    Step(1, 0.25);
    EXPECT_EQ(ears->steps, 1);
    Step(1, 2);
    EXPECT_EQ(ears->steps, 3);
    closed->events = { { 1, "OnSwitchOff" }, { 0.2f, "Unheard" } };
    Step(1, 0.5); // over the end, where it is switched off
    EXPECT_FALSE(animator->IsEnabled());
    const float angle = Angle();
    Step(5, 0.1);
    EXPECT_EQ(Angle(), angle);
    EXPECT_TRUE(TakeComplaints().empty());
}

TEST_F(AnimatorTest, HoldsStillAndStartsAfresh)
{
    animator->Play("Open", 0.5f);
    animator->SetSpeed(0);
    Step(3, 0.2);
    EXPECT_NEAR(Angle(), 95, 1e-3);
    animator->SetSpeed(1);
    animator->SetEnabled(false);
    Step(1, 0.2);
    EXPECT_NEAR(Angle(), 95, 1e-3);
    animator->SetEnabled(true);
    EXPECT_EQ(animator->State(), "Closed");
    animator->Play("Ajar");
    EXPECT_EQ(TakeComplaints().size(), 1u);
}

TEST_F(AnimatorTest, PassesMomentsTooShortToCountInALongClip)
{
    closed->length = 60;
    animator->Play("Closed", 0.99f);
    Step(1, 1e-7);
    Step(1, 1);
    EXPECT_LT(animator->Progress(), 0.02f);
}

TEST_F(AnimatorTest, NoSpeedHoldsUpAFrame)
{
    animator->SetSpeed(1e38f);
    Step(1, 1);
    EXPECT_GT(ears->steps, 1);
    EXPECT_LT(ears->steps, 100);
}

TEST_F(AnimatorTest, ClipsChangeWhatTheObjectHas)
{
    const Ref<Object> view = Object::Create("view", {}, std::make_unique<RectTransform>());
    const Ref<CanvasGroup> group = view->AddComponent<CanvasGroup>();
    const auto apply = [&](AnimatedValue value, std::vector<std::vector<float>> keys, float time) {
        ClipTrack track;
        track.value = value;
        track.keys = std::move(keys);
        track.eases = { Ease::Linear };
        track.Apply(view, time);
    };
    apply(AnimatedValue::Position, { { 1, 10, 20 }, { 2, 30, 20 } }, 1.5f);
    EXPECT_EQ(RectTransform::Of(view)->AnchoredPosition(), Vector2(20, 20));
    apply(AnimatedValue::Scale, { { 0, 2 } }, 1);
    EXPECT_EQ(view->GetTransform().LocalScale(), Vector3(2, 2, 1));
    apply(AnimatedValue::Alpha, { { 0, 1 }, { 1, 0 } }, 0.25f);
    EXPECT_EQ(group->Alpha(), 0.75f);
    apply(AnimatedValue::Active, { { 0, 1 }, { 1, 0 } }, 0.99f);
    EXPECT_TRUE(view->IsActive());
    apply(AnimatedValue::Active, { { 0, 1 }, { 1, 0 } }, 1);
    EXPECT_FALSE(view->IsActive());
}

} // namespace
} // namespace engine
