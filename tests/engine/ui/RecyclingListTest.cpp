#include "engine/ui/RecyclingList.h"

#include "support/ViewTest.h"

#include "engine/types/Type.h"

#include <random>

namespace engine {
namespace {

/// A card whose picture arrives late, as from a slow network.
class Card : public ListCell {
public:
    static void Describe(Type<Card>& type) { type.Base<ListCell>(); }

    void Show(int map, int framesLate)
    {
        wanted = map;
        picture = -1;
        StartRoutine(LoadPicture(this, map, framesLate));
    }
    static Task<> LoadPicture(Ref<Card> card, int map, int framesLate)
    {
        const Frames late(framesLate);
        co_await late;
        card->picture = map;
    }
    void OnRefresh() override { ++refreshes; }

    int wanted = -1, picture = -1, refreshes = 0;
};

class Shelf : public Component, public ListSource {
public:
    static void Describe(Type<Shelf>& type) { type.Base<Component>(); }
    int CellCount(RecyclingList&) override { return count; }
    float CellHeight(RecyclingList&, int index) override { return index % 2 == 0 ? 100 : 200; }
    Ref<ListCell> CellFor(RecyclingList& list, int index) override
    {
        const Ref<ListCell> cell = list.TakeCell(model);
        static_cast<Card&>(*cell).Show(index, static_cast<int>(random() % 20));
        return cell;
    }
    int count = 0;
    Ref<Object> model;
    std::minstd_rand random { 7 };
};

class RecyclingListTest : public test::ViewTest {
protected:
    RecyclingListTest()
    {
        TypeRegistry::Register<Card>();
        const Ref<Object> view = Make(R"({ "name": "List", "rect": { "size": [400, 600] }, "components": [
            { "type": "Image" }, { "type": "ScrollView", "content": "Content", "softEdge": 20 },
            { "type": "RecyclingList", "spacing": 10, "insetTop": 30, "lookAhead": 100 }], "children": [
            { "name": "Content", "rect": { "anchor": "top-stretch" } },
            { "name": "Model", "active": false, "rect": { "anchor": "top-stretch" },
              "components": [{ "type": "Card" }] }] })");
        list = view->GetComponent<RecyclingList>();
        shelf = view->AddComponent<Shelf>();
        shelf->model = view->Find("Model");
        list->SetSource(shelf);
    }
    void Fill(int count)
    {
        shelf->count = count;
        list->Reload();
    }

    Ref<RecyclingList> list;
    Ref<Shelf> shelf;
};

TEST_F(RecyclingListTest, ShowsNothingBeforeItIsFilled)
{
    shelf->count = 3;
    Step(2);
    EXPECT_TRUE(list->Cells().empty());
    list->Reload();
    EXPECT_EQ(list->Cells().size(), 3u);
}

TEST_F(RecyclingListTest, CellsExistOnlyNearTheWindowAndLieWhereTheyBelong)
{
    Fill(10000);
    Step();
    EXPECT_LE(list->Cells().size(), 7u);
    EXPECT_EQ(AreaOf(&list->CellAt(1)->GetObject()).Top(), -(30 + 100 + 10));
    EXPECT_EQ(AreaOf(&list->CellAt(1)->GetObject()).height, 200);
    EXPECT_FALSE(list->CellAt(50));

    list->JumpTo(50);
    EXPECT_EQ(list->ScrollDistance(), 30 + 25 * 320 - 10);
    EXPECT_EQ(list->CellAt(50)->Index(), 50);
    list->JumpTo(9999);
    EXPECT_EQ(list->ScrollDistance(), list->LongestScrollDistance());
    EXPECT_TRUE(list->CellAt(9999));
    list->JumpTo(-3);
    EXPECT_EQ(list->ScrollDistance(), 0);

    bool hasEnded = false;
    list->JumpTo(4, 0.25f, [&] { hasEnded = true; });
    Step(5);
    EXPECT_FALSE(hasEnded);
    Step(20);
    EXPECT_TRUE(hasEnded);
    EXPECT_NEAR(list->ScrollDistance(), 660, 0.1f);
}

TEST_F(RecyclingListTest, ReloadingKeepsOrLeavesThePlace)
{
    Fill(100);
    list->SetScrollDistance(1000);
    list->ReloadInPlace();
    EXPECT_NEAR(list->ScrollDistance(), 1000, 0.1f);
    list->Reload(1);
    EXPECT_EQ(list->ScrollDistance(), list->LongestScrollDistance());
    list->Reload();
    EXPECT_EQ(list->ScrollDistance(), 0);

    list->RefreshVisible();
    EXPECT_EQ(static_cast<Card&>(*list->CellAt(0)).refreshes, 1);
    list->SetScrollDistance(1000);
    shelf->count = 1; // much shorter than the place it stood at
    list->ReloadInPlace();
    EXPECT_EQ(list->ScrollDistance(), 0);
    EXPECT_EQ(list->Cells().size(), 1u);
    shelf->count = 0;
    list->ReloadInPlace();
    EXPECT_TRUE(list->Cells().empty());
    list->JumpTo(3);
}

TEST_F(RecyclingListTest, AShorterWindowStillShowsWhatOneHasJumpedTo)
{
    const auto shorten = [&](float height) {
        RectTransform::Of(&list->GetObject())->SetHeight(height);
        Step(20);
    };
    Fill(10);
    list->JumpTo(9);
    Step();
    shorten(500);
    EXPECT_NEAR(list->ScrollDistance(), list->LongestScrollDistance(), 0.1f);
    list->SetScrollDistance(70);
    shorten(400);
    EXPECT_EQ(list->ScrollDistance(), 70);

    list->JumpWithNeighbours(2, 3, 4); // 430 high
    EXPECT_NEAR(list->ScrollDistance(), 30 + 320 + 110 - 10, 0.1f) << "3 alone";
    shorten(440);
    list->JumpWithNeighbours(2, 3, 4);
    EXPECT_NEAR(list->ScrollDistance(), 30 + 320 - 10, 0.1f) << "all";
    shorten(400);
    EXPECT_NEAR(list->ScrollDistance(), 30 + 320 - 10 + 30 + 20, 0.1f) << "no further than 4 needs, with its rim";
    shorten(600);
    EXPECT_NEAR(list->ScrollDistance(), 30 + 320 - 10 + 30 + 20, 0.1f);
}

TEST_F(RecyclingListTest, NoCardEverShowsAnotherOnesPicture)
{
    Fill(10000);
    int recycled = 0;
    list->onRecycle.Add([&](Ref<ListCell> cell) {
        EXPECT_GE(cell->Index(), 0);
        ++recycled;
    });
    const auto check = [&] {
        for (const Ref<ListCell>& cell : list->Cells()) {
            const Card& card = static_cast<Card&>(*cell);
            EXPECT_EQ(card.wanted, card.Index());
            EXPECT_TRUE(card.picture == -1 || card.picture == card.wanted);
        }
    };
    for (int frame = 0; frame < 300; ++frame) {
        const float step = frame % 70 < 40 ? 370.0f : -290.0f;
        list->SetScrollDistance(list->ScrollDistance() + step);
        Step();
        check();
    }
    EXPECT_GT(recycled, 100);
    EXPECT_LT(list->GetScrollView()->Content()->GetObject().ChildCount(), 30); // used again, not made anew
    Step(30);
    for (const Ref<ListCell>& cell : list->Cells()) {
        EXPECT_EQ(static_cast<Card&>(*cell).picture, cell->Index());
    }
}

} // namespace
} // namespace engine
