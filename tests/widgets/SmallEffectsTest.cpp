#include "engine/input/Touches.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/ui/Image.h"
#include "support/GameViews.h"
#include "widgets/BalloonEffect.h"
#include "widgets/EffecrManager.h"
#include "widgets/FlyingItem.h"
#include "widgets/FlyingItemController.h"
#include "widgets/LevelErrorItem.h"
#include "widgets/ShowItemEffectManager.h"
#include "widgets/ShowItemEffect_Circle.h"
#include "widgets/SuccessEffect.h"

namespace vistoro {
namespace {

using engine::Object;
using engine::Ref;
using engine::Scenes;

class SmallEffectsTest : public test::ViewsTest {
protected:
    static Ref<ShowItemEffect_Circle> Circle()
    {
        const auto all = Scenes::FindComponents<ShowItemEffect_Circle>(true);
        EXPECT_LE(all.size(), 1u);
        return all.empty() ? nullptr : all.front();
    }
    static Ref<Object> MakeItem(float x)
    {
        const Ref<Object> item = Object::Create("Item");
        item->GetTransform().SetPosition({ x, 2 });
        return item;
    }
};

TEST_F(SmallEffectsTest, TheRingGoesToTheLastThingAskedForWhileItLoads)
{
    ShowItemEffectManager& rings = ShowItemEffectManager::Instance();
    const Ref<Object> first = MakeItem(1), second = MakeItem(2);
    rings.HideItemCircle();
    rings.ShowItemCircle(first);
    rings.HideItemCircle();
    Step(60);
    EXPECT_FALSE(Circle()); // nobody wants it any more

    rings.ShowItemCircle(first);
    rings.ShowItemCircle(second);
    ASSERT_TRUE(app->StepUntil([] { return static_cast<bool>(Circle()); }));
    EXPECT_EQ(Circle()->GetTransform().Position().x, 2);

    second->GetTransform().SetPosition({ 5, 5 });
    Step(4);
    EXPECT_EQ(Circle()->GetTransform().Position().x, 5);
    engine::Destroy(second);
    Step(2);
    EXPECT_FALSE(Circle()->IsShowing());

    rings.ShowItemCircle(first);
    EXPECT_EQ(Circle()->GetTransform().Position().x, 1);
    engine::Destroy(Ref<Object>(&Circle()->GetObject())); // with its level
    rings.ShowItemCircle(first);
    EXPECT_TRUE(app->StepUntil([] { return static_cast<bool>(Circle()); }));
}

TEST_F(SmallEffectsTest, CloudsOutliveTheLevelThatWasActive)
{
    const Ref<Object> managers = engine::Instantiate(KeepAsset(std::make_unique<engine::Template>(engine::Json::Parse(
        R"({ "name": "Effects", "components": [ { "type": "EffecrManager", "cloud": "Effects/Cloud" } ] })"))));
    const auto effects = EffecrManager::Instance();
    effects->HitEffect();
    EXPECT_TRUE(managers->Children().empty());
    effects->ShowEffect();
    effects->ShowEffect();
    ASSERT_EQ(managers->Children().size(), 3u);
    EXPECT_EQ(managers->Child(2)->GetTransform().Position(), engine::Vector3(25, 69));
    engine::Start(Scenes::Unload(Scenes::Active()));
    Step(3);
    ASSERT_EQ(managers->Children().size(), 3u);
    effects->HitEffect();
    EXPECT_FALSE(managers->Child(0)->IsActive());
}

TEST_F(SmallEffectsTest, AFindArrivesOnceAndLeavesNothingBehind)
{
    const auto sprite = engine::Assets::LoadNow<engine::Sprite>("icons/coin");
    for (const bool isShowItemBanner : { false, true }) {
        const Ref<Object> effect = MakeWidget("Widgets/SuccessEffect");
        int arrivals = 0;
        effect->GetComponent<SuccessEffect>()->ShowEffect(
            sprite, { 1, -3 }, { -2, 4 }, isShowItemBanner, [&] { ++arrivals; });
        ASSERT_TRUE(app->StepUntil([&] { return arrivals == 1; }, 1));
        EXPECT_EQ(effect->GetTransform().Position().XY(), engine::Vector2(-2, 4));
        EXPECT_EQ(effect->Find("Burst")->IsActive(), !isShowItemBanner);
        Step(62);
        EXPECT_FALSE(effect);
        EXPECT_EQ(arrivals, 1);
    }
}

TEST_F(SmallEffectsTest, AMissIsMarkedForAMoment)
{
    const Ref<Object> miss = MakeWidget("Widgets/LevelErrorItem");
    miss->GetComponent<LevelErrorItem>()->Show({ 100, 200 });
    Step(12);
    EXPECT_GT(miss->FindComponent<engine::Image>()->Alpha(), 0.9f);
    Step(14);
    EXPECT_FALSE(miss);
}

TEST_F(SmallEffectsTest, ASpinnerShowsOnlyWhenItTakesLongAndThenStays)
{
    const auto spinner = MakeWidget("Widgets/LateSpinner")->GetComponent<engine::Image>();
    Step(12);
    EXPECT_EQ(spinner->GetColor().a, 0);
    Step(1, 0.5); // a frame that takes long itself
    EXPECT_EQ(spinner->GetColor().a, 1);

    Step(11, 1); // nobody touches the screen for a while
    engine::Touches::ScriptDown({ 5, 5 });
    Step(2);
    EXPECT_EQ(spinner->GetColor().a, 1);
}

TEST_F(SmallEffectsTest, NothingHidesAFinishedPictureThatComesAtOnce)
{
    const Ref<Object> sign = MakeWidget("Home/FavoritesItem")->Find("Loading");
    sign->SetActive(true);
    Step(12);
    EXPECT_EQ(sign->GetComponent<engine::Image>()->GetColor().a, 0);
    Step(15);
    EXPECT_EQ(sign->GetComponent<engine::Image>()->GetColor().a, 1);
}

TEST_F(SmallEffectsTest, BurstsAreUsedAgainOnceTheyAreOver)
{
    BalloonEffect::SetTemplate(engine::Assets::LoadNow<engine::Template>("Effects/Balloon"));
    const auto pop = [](float x) {
        BalloonEffect::ShowEffect({ x, 0 }, {});
        return Scenes::FindComponents<BalloonEffect>(true).size();
    };
    EXPECT_EQ(pop(1), 1u);
    Step(120);
    EXPECT_EQ(pop(2), 2u);
    Step(125); // the first one is over
    EXPECT_EQ(pop(3), 2u);
    engine::Start(Scenes::Unload(Scenes::Active())); // takes all along
    Step(300);
    EXPECT_EQ(pop(4), 1u);
}

TEST_F(SmallEffectsTest, ASwarmLeavesOneByOneAndMeetsAtItsGoal)
{
    const Ref<Object> swarm = engine::Instantiate(
        KeepAsset(std::make_unique<engine::Template>(engine::Json::Parse(
            R"({ "name": "Swarm", "rect": {}, "components": [ { "type": "FlyingItemController", "_itemTemplate": "Effects/SwarmCoin",
            "_pathNode": "Marks", "_maxItemNum": 3, "flyingTime": 1, "separateRange": 0.4 } ],
            "children": [ { "name": "Marks", "rect": {} } ] })"))),
        &views->LayerRoot(EViewLayer::LevelLayer)->GetObject());
    int landed = 0;
    bool haveAllLeft = false;
    const engine::Vector3 goal { 2, 3, 0 };
    swarm->GetComponent<Talvo::VFX::FlyingItemController>()->StartFlying(
        9, goal, engine::Ease::Linear, [&] { ++landed; }, [&] { haveAllLeft = true; });
    ASSERT_TRUE(app->StepUntil([&] { return haveAllLeft; }, 1));
    EXPECT_EQ(landed, 0);
    ASSERT_TRUE(app->StepUntil([&] { return landed == 3; }, 2));
    const auto coins = swarm->FindComponents<Talvo::VFX::FlyingItemBase>();
    ASSERT_EQ(coins.size(), 3u); // more than that are never under way
    for (const auto& coin : coins) {
        EXPECT_LT((coin->GetTransform().Position() - goal).Length(), 0.001f);
    }
    Step(90);
    EXPECT_TRUE(swarm->FindComponents<Talvo::VFX::FlyingItemBase>().empty()); // back in their pool
}

} // namespace
} // namespace vistoro
