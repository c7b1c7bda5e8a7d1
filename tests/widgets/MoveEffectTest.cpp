#include "widgets/MoveEffect.h"

#include "Game.h"
#include "core/EventMgr.h"
#include "engine/render/Screen.h"
#include "support/ViewTest.h"

namespace vistoro {
namespace {

using engine::Object;
using engine::Ref;
using LeftSort = MoveEffect::LeftSort;
using RightSort = MoveEffect::RightSort;

/// A level's edges on a canvas of 1080 x 1920: home (80 high) and store (120) on the
/// left, the settings on the right.
class MoveEffectTest : public engine::test::ViewTest {
protected:
    MoveEffectTest()
    {
        RegisterGameTypes();
        view = Make(R"({
            "name": "View", "rect": { "anchor": "stretch" },
            "components": [ { "type": "MoveEffect", "standardRectView": "View",
                "lefts": [ { "transform": "Home", "sort": "Home" }, { "transform": "Store", "sort": "Store" } ],
                "rights": [ { "transform": "Setting", "sort": "Setting" } ] } ],
            "children": [ { "name": "Home", "rect": { "size": [100, 80] } },
                { "name": "Store", "rect": { "size": [60, 120] } }, { "name": "Setting", "rect": { "size": [80, 80] } } ]
            })");
        layout = view->GetComponent<MoveEffect>();
        home = Widget("Home"), store = Widget("Store"), setting = Widget("Setting");
        Step(5);
    }

    MoveEffect::Widget Widget(std::string_view name) { return engine::RectTransform::Of(view->Find(name)); }
    MoveEffect::Widget Add(const std::string& name, float height = 100)
    {
        const auto item = engine::RectTransform::Of(Object::Create(name, view));
        item->SetSizeDelta({ 100, height });
        return item;
    }
    /// The middle of a widget, in canvas units right of and below the upper left corner.
    static engine::Vector2 PlaceOf(const MoveEffect::Widget& item)
    {
        const engine::Vector3 place = item->LocalPosition();
        return { std::round(place.x + 540), std::round(960 - place.y) };
    }
    void Wait(double seconds) { Step(static_cast<int>(std::lround(seconds * 60)) + 2); }

    Ref<Object> view;
    Ref<MoveEffect> layout;
    MoveEffect::Widget home, store, setting;
};

constexpr engine::Vector2 HomeShown { 130, 140 }, HomeHidden { -390, 140 }, StoreShown { 130, 260 };

TEST_F(MoveEffectTest, WidgetsStandInColumnsAndSlideOutTogether)
{
    EXPECT_EQ(PlaceOf(home), HomeShown);
    EXPECT_EQ(PlaceOf(store), StoreShown);
    EXPECT_EQ(PlaceOf(setting), (engine::Vector2 { 950, 140 }));

    layout->OverallMove(false);
    Step(3);
    EXPECT_EQ(layout->GetTransformShowType(home), MoveEffect::ShowType::center);
    Wait(0.5);
    EXPECT_EQ(PlaceOf(home), HomeHidden);
    EXPECT_EQ(PlaceOf(setting), (engine::Vector2 { 1470, 140 }));
    EXPECT_FALSE(layout->IsShow(home));

    const auto chest = Add("Chest");
    layout->AddTransform(chest, RightSort::Chest); // a new one shows itself
    EXPECT_EQ(PlaceOf(chest), (engine::Vector2 { 950, 250 }));
    EXPECT_EQ(PlaceOf(setting), (engine::Vector2 { 1470, 140 }));

    layout->ResetPos();
    EXPECT_TRUE(layout->OveralIsShow());
    EXPECT_EQ(PlaceOf(home), HomeHidden);
}

TEST_F(MoveEffectTest, OneComesAloneAndGoesWhereTheOthersAreByThen)
{
    layout->OverallMove(false);
    Wait(0.5);
    int arrivals = 0;
    const auto arrive = [&] { ++arrivals; };
    layout->OnlyItemMove(store, true, arrive, 1);
    Wait(0.2);
    EXPECT_FALSE(layout->IsShow(store)); // on its way
    layout->OnlyItemMove(store, true, arrive, 1); // the first one's action never runs
    Wait(0.5);
    EXPECT_TRUE(layout->IsShow(store));
    EXPECT_EQ(arrivals, 1);
    Wait(0.5);
    EXPECT_EQ(PlaceOf(store), StoreShown); // still waits
    Wait(1);
    EXPECT_EQ(PlaceOf(store).x, -390);

    layout->OnlyItemMove(store, true, arrive, 1);
    Wait(0.6);
    layout->OverallMove(true);
    Wait(2);
    EXPECT_EQ(PlaceOf(store), StoreShown);

    layout->OnlyItemMove(store, true, arrive, 1); // there already
    EXPECT_EQ(arrivals, 3);
}

TEST_F(MoveEffectTest, WhoSlidesWhileTheWindowChangesItsShapeArrivesToo)
{
    layout->OverallMove(false);
    Wait(0.5);
    layout->OverallMove(true);
    Step(10);
    engine::Screen::SetWindowSize(400, 1000);
    Wait(0.5);
    EXPECT_EQ(layout->GetTransformShowType(home), MoveEffect::ShowType::show);
    EXPECT_EQ(layout->GetTransformShowType(setting), MoveEffect::ShowType::show);
}

TEST_F(MoveEffectTest, AnExcludedWidgetKeepsItsPlace)
{
    layout->SetDotOverallMove(home);
    layout->OverallMove(false);
    Wait(0.5);
    EXPECT_EQ(PlaceOf(home), HomeShown);
    EXPECT_EQ(PlaceOf(store).x, -390);
}

TEST_F(MoveEffectTest, TheGapOfOneThatLeavesCloses)
{
    const auto leave = [](const MoveEffect::Widget& item) {
        EventMgr::Instance().Raise(MoveEffectRemoveTransform(item));
    };
    const auto counter = Add("Counter");
    layout->AddTransform(counter, LeftSort::VitalityCountItem);
    EXPECT_EQ(PlaceOf(counter), (engine::Vector2 { 130, 390 }));

    layout->OnlyItemMove(counter, true, {}, 0.5f); // waits for its return meanwhile
    layout->OverallMove(false);
    Step(5);
    layout->OverallMove(true);
    Step(5);
    leave(home); // in the middle of a slide
    Wait(2);
    EXPECT_EQ(PlaceOf(store), (engine::Vector2 { 130, 160 }));
    EXPECT_EQ(PlaceOf(counter), (engine::Vector2 { 130, 290 }));

    // One that left while it moved alone is nobody's business any more.
    layout->OverallMove(false);
    layout->OnlyItemMove(store, true, {}, 0.1f);
    leave(store);
    const engine::Vector2 place = PlaceOf(store);
    Wait(2);
    EXPECT_EQ(PlaceOf(store), place);
    EXPECT_FALSE(layout->IsShow(store));
}

TEST_F(MoveEffectTest, NothingMovesOnceTheLayoutOrTheWidgetIsGone)
{
    int arrivals = 0;
    layout->OnlyItemMove(setting, false, [&] { ++arrivals; }, 0.1f);
    engine::Destroy(Ref<Object>(&setting->GetObject()));

    home->GetObject().SetParent(canvas); // as a pool takes a widget back
    layout->OnlyItemMove(home, false, [&] { ++arrivals; }, 0.1f);
    Step(5);
    const engine::Vector2 place = PlaceOf(home);
    engine::Destroy(view);
    Wait(2);
    EXPECT_EQ(PlaceOf(home), place);
    EXPECT_EQ(arrivals, 0);
}

} // namespace
} // namespace vistoro
