#include "engine/render/SpriteRenderer.h"
#include "engine/ui/Image.h"
#include "support/GameViews.h"
#include "widgets/EffecrManager.h"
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
    Ref<Object> MakeWidget(const std::string& name)
    {
        return engine::Instantiate(engine::Assets::LoadNow<engine::Template>(name),
            &views->LayerRoot(EViewLayer::LevelLayer)->GetObject());
    }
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

} // namespace
} // namespace vistoro
