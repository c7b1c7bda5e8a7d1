#include "engine/scene/ObjectPool.h"

#include "engine/types/Type.h"
#include "support/TestApp.h"

namespace engine {
namespace {

class Visitor : public Component {
public:
    static void Describe(Type<Visitor>& type) { type.Base<Component>(); }
    void OnCreate() override { ++created; }
    void OnEnable() override { ++enabled; }
    int created = 0, enabled = 0;
};

class ObjectPoolTest : public test::AppTest {
protected:
    ObjectPoolTest()
    {
        TypeRegistry::Register<Visitor>();
        star = KeepAsset(std::make_unique<Template>(Json::Parse(
            R"({ "name": "Star", "active": false, "transform": { "position": [1, 2] },
                 "components": [{ "type": "Visitor" }] })")));
        home = Object::Create("home");
        parking = Object::Create("parking");
    }
    ObjectPool& Pool() { return ObjectPool::Named("common"); }

    Ref<Template> star;
    Ref<Object> home, parking;
};

TEST_F(ObjectPoolTest, CopiesComeBackEnabledAnewAndInPlace)
{
    const Ref<Object> first = Pool().Spawn(star, home);
    first->GetTransform().SetLocalScale({});
    Pool().Despawn(first, parking);
    EXPECT_FALSE(first->IsActiveInTree());
    EXPECT_EQ(first->Parent(), parking);

    const Ref<Object> again = Pool().Spawn(star, home);
    EXPECT_EQ(again, first);
    EXPECT_TRUE(again->IsActiveInTree());
    EXPECT_EQ(again->Parent(), home);
    EXPECT_EQ(again->GetTransform().LocalPosition(), Vector3(1, 2));
    EXPECT_EQ(again->GetTransform().LocalScale(), Vector3(1, 1, 1));
    EXPECT_EQ(again->GetComponent<Visitor>()->created, 1);
    EXPECT_EQ(again->GetComponent<Visitor>()->enabled, 2);
}

TEST_F(ObjectPoolTest, ALateReturnNeverTakesTheNextUser)
{
    const Ref<Object> star1 = Pool().Spawn(star, home);
    Pool().DespawnLater(star1, 0.5f);
    Pool().Despawn(star1);
    EXPECT_EQ(Pool().Spawn(star, home), star1);
    Step(60);
    EXPECT_TRUE(star1->IsActive());
    Pool().DespawnLater(star1, 0.5f);
    Step(60);
    EXPECT_FALSE(star1->IsActive());
}

TEST_F(ObjectPoolTest, ForgetsWhatOthersDestroy)
{
    const Ref<Object> used = Pool().Spawn(star, home), parked = Pool().Spawn(star, home);
    Pool().Despawn(parked, parking);
    DestroyNow(parking);
    Destroy(used);
    Pool().DespawnAll();
    const Ref<Object> fresh = Pool().Spawn(star, home);
    EXPECT_EQ(Pool().Spawned(), std::vector { fresh });
    EXPECT_EQ(fresh->GetComponent<Visitor>()->created, 1);
}

} // namespace
} // namespace engine
