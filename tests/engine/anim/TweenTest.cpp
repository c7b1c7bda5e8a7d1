#include "support/TestApp.h"

#include "engine/anim/Tween.h"
#include "engine/app/Clock.h"
#include "engine/render/Camera.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Slider.h"

#include <cmath>

namespace engine {
namespace {

class TweenTest : public test::AppTest {
protected:
    TweenTest() : object(Object::Create("moved")), place(&object->GetTransform()) { }
    float X() const { return place->LocalPosition().x; }
    Action Note(std::string text)
    {
        return [this, text] { log += text; };
    }

    Ref<Object> object;
    Ref<Transform> place;
    std::string log;
};

TEST_F(TweenTest, RunsFromWhereItBeginsToTheExactEnd)
{
    const Tween tween = MoveLocal(object, { 0.3f, 1, 2 }, 0.5f).SetDelay(1).OnUpdate(Note(".")).OnComplete(Note("end"));
    Step(1, 0.9);
    place->SetLocalPosition({ 10, 1, 2 }); // while it waits
    Step(1, 0.1);
    EXPECT_EQ(X(), 10);
    Step(1, 0.25);
    EXPECT_NEAR(X(), 10 + 0.75f * (0.3f - 10), 1e-4); // quad out has done three quarters by half time
    EXPECT_TRUE(tween.IsPlaying());
    Step(1, 0.25);
    EXPECT_EQ(place->LocalPosition(), Vector3(0.3f, 1, 2));
    EXPECT_FALSE(tween.IsPlaying());
    EXPECT_EQ(log, "...end");
}

TEST_F(TweenTest, EndsInTheFrameOfItsTimeAndStandsStillWithTheClock)
{
    MoveLocalX(place, 1, 0.3f);
    Clock::SetScale(0);
    Step(100);
    EXPECT_EQ(X(), 0);
    Clock::SetScale(1);
    Step(17);
    EXPECT_LT(X(), 1);
    Step(1);
    EXPECT_EQ(X(), 1);
}

TEST_F(TweenTest, Loops)
{
    int whole = 0;
    Animate([&] { return whole; }, [&](int value) { whole = value; }, 10, 1).SetEase(Ease::Linear).SetLoops(3);
    const Tween endless = MoveLocalX(place, 1, 1).SetEase(Ease::Linear).SetLoops(-1, Loop::BackAndForth);
    Step(1, 1.26);
    EXPECT_EQ(whole, 3);
    EXPECT_NEAR(X(), 0.74, 1e-3);
    Step(1, 10);
    EXPECT_EQ(whole, 10);
    EXPECT_NEAR(X(), 0.74, 1e-3);
    endless.Complete(); // cannot be
    EXPECT_TRUE(endless.IsPlaying());

    MoveLocalX(place, 5, 1).SetLoops(2, Loop::BackAndForth).OnComplete(Note("back"));
    endless.Kill();
    const float start = X();
    Step(3, 1);
    EXPECT_EQ(X(), start);
    EXPECT_EQ(log, "back");
}

TEST_F(TweenTest, EasesAreMonotonousOrSwingAndMeetTheirEnds)
{
    for (int i = 0; i <= static_cast<int>(Ease::InOutBack); ++i) {
        const Ease ease = static_cast<Ease>(i);
        EXPECT_EQ(ApplyEase(ease, 0), 0);
        EXPECT_EQ(ApplyEase(ease, 1), 1);
        float last = 0;
        for (float t = 0; t <= 1; t += 0.01f) {
            const float now = ApplyEase(ease, t);
            EXPECT_LT(std::abs(now - last), 0.15f) << i << " jumps at " << t;
            if (ease < Ease::InBack) {
                EXPECT_GE(now, last) << i << " goes back at " << t;
            }
            last = now;
        }
    }
    EXPECT_GT(ApplyEase(Ease::OutBack, 0.7f), 1);
    EXPECT_LT(ApplyEase(Ease::InSine, 0.5f), 0.5f);
    EXPECT_GT(ApplyEase(Ease::OutCirc, 0.5f), 0.5f);
}

TEST_F(TweenTest, KillLeavesTheValueAndCompleteJumpsInsideTheCall)
{
    MoveLocalX(object, 10, 1).OnComplete(Note("killed?"));
    Step(1, 0.5);
    const float half = X();
    KillTweens(object);
    Step(1, 2);
    EXPECT_EQ(X(), half);
    EXPECT_EQ(log, "");

    MoveLocalX(object, 10, 1).SetDelay(5).OnComplete([this] {
        log += "done";
        MoveLocalX(object, 20, 1).OnComplete(Note("next")); // not touched by the call that caused it
    });
    ScaleTo(place, 3, 1).OnComplete(Note("scaled"));
    CompleteTweens(place);
    EXPECT_EQ(log, "donescaled");
    EXPECT_EQ(X(), 10);
    EXPECT_EQ(place->LocalScale().x, 3);
    Step(2, 1);
    EXPECT_EQ(log, "donescalednext");
    EXPECT_EQ(X(), 20);
}

// Two finds 0.1 s apart: the first scroll of the list completes, and both flights land.
TEST_F(TweenTest, AFollowingFindCompletesTheFirstScrollOnly)
{
    const auto find = [&](const Ref<Object>& flyer) {
        CompleteTweens(object);
        MoveLocalX(object, X() + 100, 0.4f).OnComplete(Note("scroll "));
        Sequence().Then(ScaleTo(flyer, 1.2f, 0.1f)).Then(MoveLocal(flyer, { 7, 7 }, 0.5f)).Call(Note("landed "));
    };
    const Ref<Object> a = Object::Create("a"), b = Object::Create("b");
    find(a);
    Step(6);
    find(b);
    EXPECT_EQ(log, "scroll ");
    EXPECT_EQ(X(), 100);
    Step(60);
    EXPECT_EQ(log, "scroll scroll landed landed ");
    EXPECT_EQ(X(), 200);
    EXPECT_EQ(a->GetTransform().LocalPosition(), Vector3(7, 7));
}

// A banner that is switched in mid-slide is killed, and its end step does not run.
TEST_F(TweenTest, ASequenceIsKilledWholeByAnyTargetOfIts)
{
    const Ref<Object> other = Object::Create("other");
    const Tween part = MoveLocalX(other, 5, 1);
    const Tween slide = Sequence().Then(MoveLocalX(object, 5, 1)).Then(part).Call(Note("switched"));
    Step(1, 0.5);
    KillTweens(other);
    EXPECT_FALSE(slide.IsPlaying());
    Step(3, 1);
    EXPECT_FALSE(part.IsPlaying());
    EXPECT_EQ(log, "");
    EXPECT_LT(X(), 5);
}

TEST_F(TweenTest, SequencesKeepOrderEvenInOneLongStep)
{
    const auto start = [&] {
        return Sequence()
            .Call(Note("a"))
            .Then(MoveLocalX(object, 1, 1).OnComplete(Note("b")))
            .With(ScaleTo(object, 2, 3).OnComplete(Note("e")))
            .Pause(1)
            .Call(Note("f"))
            .Then(MoveLocalX(object, 0, 1).OnComplete(Note("g")));
    };
    start();
    Step(1, 100);
    EXPECT_EQ(log, "abefg");
    log.clear();
    start().SetLoops(2).OnComplete(Note("!"));
    Step(120, 0.1);
    EXPECT_EQ(log, "abefgabefg!");
    log.clear();
    start().Complete();
    EXPECT_EQ(log, "abefg");
}

TEST_F(TweenTest, GoesSilentlyWithItsTargetAndRunsOnInactiveObjects)
{
    object->SetActive(false);
    MoveLocalX(object, 1, 0.1f);
    Step(10);
    EXPECT_EQ(X(), 1);

    const Ref<Object> other = Object::Create("other");
    MoveLocalX(object, 2, 1).OnUpdate([this] { Destroy(object); }).OnComplete(Note("never"));
    Sequence().Then(MoveLocalX(object, 9, 1)).With(MoveLocalX(other, 4, 1)).Call(Note("other goes on"));
    Animate([] { return 0.0f; }, [](float) {}, 1, 1).SetTarget(object).OnComplete(Note("never"));
    Step(10, 1);
    EXPECT_EQ(log, "other goes on");
    EXPECT_EQ(other->GetTransform().LocalPosition().x, 4);
    EXPECT_THROW(MoveLocalX(object, 1, 1), NullReference);
    KillTweens(object);

    const Ref<Object> listener = Object::Create("listener");
    MoveLocalX(other, 0, 1).OnComplete({ listener.Get(), [&] { log += "never"; } });
    DestroyNow(listener);
    Step(2, 1);
    EXPECT_EQ(log, "other goes on");
}

TEST_F(TweenTest, FailuresEndTheNoticeOrTheTweenAlone)
{
    MoveLocalX(object, 1, 1).OnUpdate([] { throw InvalidOperation("notice"); });
    const Tween broken = Animate([] { return 0.0f; }, [](float) { throw InvalidOperation("setter"); }, 1, 1);
    Step(2, 0.5);
    EXPECT_EQ(X(), 1);
    EXPECT_FALSE(broken.IsPlaying());
    EXPECT_EQ(TakeComplaints(), (std::vector<std::string> { "notice", "setter", "notice" }));
}

TEST_F(TweenTest, TurnsTheShorterWay)
{
    for (const auto& [from, to, half] :
        { std::tuple(350.0f, 10.0f, 0.0f), { 10, 350, 0 }, { 0, 90, 45 }, { 90, 270, 180 } }) {
        place->SetLocalAngles({ 0, 0, from });
        RotateLocal(object, to, 1).SetEase(Ease::Linear);
        Step(1, 0.5);
        EXPECT_NEAR(std::remainder(place->LocalAngles().z - half, 360.0f), 0, 1e-3) << from << " to " << to;
        Step(1, 0.5);
        EXPECT_EQ(place->LocalAngles().z, to);
    }
}

TEST_F(TweenTest, PathsKeepTheirPaceAndSurviveSegmentsWithoutLength)
{
    // The first point is where the object stands already, and one comes twice.
    const std::vector<Vector3> points { { 0, 0 }, { 3, 0 }, { 3, 0 }, { 3, 1 } };
    MoveLocalPath(object, points, 4, PathKind::Straight).SetEase(Ease::Linear);
    Step(1, 1.5);
    EXPECT_NEAR(X(), 1.5, 1e-4);
    Step(1, 2);
    EXPECT_NEAR(place->LocalPosition().y, 0.5, 1e-4);
    Step(1, 1);

    MoveWorldPath(object, { { 3, 1 }, { 5, 5 }, { 9, 1 } }, 1).SetEase(Ease::Linear);
    Vector3 last = place->Position();
    float shortest = 1e9f, longest = 0;
    Step(); // it begins in this frame
    for (int i = 0; i < 58; ++i) {
        Step();
        const float way = (place->Position() - last).Length();
        ASSERT_FALSE(std::isnan(way));
        if (i > 0) {
            shortest = std::min(shortest, way), longest = std::max(longest, way);
        }
        last = place->Position();
    }
    EXPECT_LT(longest / shortest, 1.25f);
    Step(2);
    EXPECT_EQ(place->Position(), Vector3(9, 1));

    MoveLocalPath(object, { place->LocalPosition() }, 1); // nowhere to go
    Step(2, 0.5);
    EXPECT_EQ(place->Position(), Vector3(9, 1));
}

TEST_F(TweenTest, ShakesAndEndsWhereItBegan)
{
    place->SetLocalPosition({ 5, 6, 7 });
    Shake(object, { 1.5f, 1.5f, 0 }, 1, 10, 90, false);
    float farthest = 0;
    for (int i = 0; i < 59; ++i) {
        Step();
        const Vector3 offset = place->LocalPosition() - Vector3(5, 6, 7);
        EXPECT_LE(offset.Length(), 1.51f);
        EXPECT_EQ(offset.z, 0);
        farthest = std::max(farthest, offset.Length());
    }
    EXPECT_GT(farthest, 1);
    Step(2);
    EXPECT_EQ(place->LocalPosition(), Vector3(5, 6, 7));
}

TEST_F(TweenTest, MovesViews)
{
    const Ref<Object> view = Object::Create("view", {}, std::make_unique<RectTransform>());
    MoveAnchoredY(view, 30, 1);
    ResizeTo(view, { 20, 40 }, 1);
    EXPECT_THROW(MoveAnchored(object, { 1, 1 }, 1), ArgumentFailure);
    Step(2, 0.5);
    EXPECT_EQ(RectTransform::Of(view)->AnchoredPosition(), Vector2(0, 30));
    EXPECT_EQ(RectTransform::Of(view)->SizeDelta(), Vector2(20, 40));
}

TEST_F(TweenTest, MovesWhatGraphicsAndControlsHaveInCommon)
{
    const Ref<Object> view = Object::Create("view", {}, std::make_unique<RectTransform>());
    const Ref<CanvasGroup> group = view->AddComponent<CanvasGroup>();
    const Ref<Image> image = view->AddComponent<Image>();
    const Ref<Slider> slider = view->AddComponent<Slider>();
    const Ref<ScrollView> list = view->AddComponent<ScrollView>();
    const Ref<Camera> camera = object->AddComponent<Camera>();
    const Ref<SpriteRenderer> sprite = object->AddComponent<SpriteRenderer>();
    const Ref<Look> look = Look::Create("GrayPicture");
    FadeTo(group, 0.5f, 1);
    ColorTo(image, { 1, 0, 0, 1 }, 1);
    FillTo(image, 0.25f, 1);
    SlideTo(slider, 0.75f, 1);
    ScrollToX(list, 1, 1);
    ScrollToY(list, 0, 1);
    ZoomTo(camera, 2, 1);
    FadeTo(sprite, 0, 1);
    ChangeLook(look, "_Gray", 1, 1);
    Step(2, 0.5);
    EXPECT_EQ(group->Alpha(), 0.5f);
    EXPECT_EQ(image->GetColor(), Color(1, 0, 0, 1));
    EXPECT_EQ(image->FillAmount(), 0.25f);
    EXPECT_EQ(slider->Value(), 0.75f);
    EXPECT_EQ(camera->Size(), 2);
    EXPECT_EQ(sprite->Alpha(), 0);
    EXPECT_EQ(look->GetFloat("_Gray"), 1);
}

Task<> Await(Tween tween, std::string* log)
{
    co_await tween;
    *log += "over";
}

TEST_F(TweenTest, WhatItsNoticeHasHeldMayStartAnother)
{
    for (int i = 0; i < 3; ++i) { // enough for the list to move
        const std::shared_ptr<void> held(nullptr, [this](void*) { MoveLocalX(place, 5, 0.2f); });
        MoveLocalY(place, 1, 0.1f).OnComplete([held] {});
    }
    Step(1, 0.1);
    Step(1, 0.3);
    EXPECT_EQ(X(), 5);
}

TEST_F(TweenTest, TasksWaitForIt)
{
    Start(Await(MoveLocalX(object, 1, 0.5f), &log));
    const Tween killed = MoveLocalX(object, 1, 9);
    Start(Await(killed, &log));
    Start(Await({}, &log));
    EXPECT_EQ(log, "over");
    Step(1, 0.4);
    killed.Kill();
    Step();
    EXPECT_EQ(log, "overover");
    Step(1, 0.4);
    Step();
    EXPECT_EQ(log, "overoverover");
}

} // namespace
} // namespace engine
