#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/types/Type.h"
#include "support/TestApp.h"

namespace engine {
namespace {

class SphereCastTest : public test::AppTest {
protected:
    SphereCastTest()
    {
        const Ref<Object> object = Object::Create("camera");
        object->GetTransform().SetPosition({ 0, 0, -10 });
        camera = object->AddComponent<Camera>();
    }

    static Ref<BoxCollider> Box(const char* name, Vector3 place, int order = 0)
    {
        const Ref<Object> object = Object::Create(name);
        object->GetTransform().SetPosition(place);
        const Ref<Object> picture = Object::Create("picture", object);
        picture->AddComponent<SpriteRenderer>()->SetSortingOrder(order);
        return object->AddComponent<BoxCollider>();
    }
    std::string Hit(Vector2 place, float radius = 0.5f) const
    {
        const Ref<Collider> hit = Physics::CastSphere(*camera, camera->WorldToScreen(place), radius);
        return hit ? hit->GetObject().Name() : "none";
    }

    Ref<Camera> camera;
};

TEST_F(SphereCastTest, ReachesAsFarAsItsRadius)
{
    Box("box", {});
    EXPECT_EQ(Hit({ 0.99f, 0 }), "box");
    EXPECT_EQ(Hit({ 1.01f, 0 }), "none");
    EXPECT_EQ(Hit({ 0.84f, 0.84f }), "box");
    EXPECT_EQ(Hit({ 0.87f, 0.87f }), "none"); // round about the corner
}

TEST_F(SphereCastTest, TheOneUnderTheFingerBeatsItsNeighbour)
{
    Box("neighbour", { 1.1f, 0 }, 100);
    Box("under", {});
    EXPECT_EQ(Hit({ 0.45f, 0 }), "under");
    EXPECT_EQ(Hit({ 0.65f, 0 }), "neighbour");
}

TEST_F(SphereCastTest, CloudsInFrontCoverWhatLiesBehind)
{
    const Ref<BoxCollider> cloud = Box("cloud", { 1.3f, 0, -5 });
    Box("item", {}, 10000);
    EXPECT_EQ(Hit({ 0.4f, 0 }), "cloud"); // even where the sphere only touches it
    cloud->SetEnabled(false);
    EXPECT_EQ(Hit({ 0.4f, 0 }), "item");
}

TEST_F(SphereCastTest, EqualStopsGoToTheHigherSprite)
{
    Box("above", {}, 5);
    Box("below", { 0.2f, 0 }, -5);
    EXPECT_EQ(Hit({}), "above");
}

TEST_F(SphereCastTest, FollowsTheObjectAtOnceAndWorksWhileItIsHidden)
{
    const Ref<BoxCollider> box = Box("box", {});
    Object& object = box->GetObject();
    object.FindComponent<SpriteRenderer>()->SetEnabled(false);
    object.GetTransform().SetPosition({ 3, 0 });
    EXPECT_EQ(Hit({}), "none");
    EXPECT_EQ(Hit({ 3, 0 }), "box");
    object.GetTransform().SetLocalScale({ -4, 1, 1 }); // mirrored and wide
    EXPECT_EQ(Hit({ 1.2f, 0 }, 0.1f), "box");
    object.GetTransform().SetLocalAngles({ 0, 0, 90 });
    EXPECT_EQ(Hit({ 1.2f, 0 }, 0.1f), "none");
    EXPECT_EQ(Hit({ 3, 1.8f }, 0.1f), "box");
    object.SetActive(false);
    EXPECT_EQ(Hit({ 3, 0 }), "none");
}

TEST_F(SphereCastTest, CirclesAreRound)
{
    const Ref<Object> object = Object::Create("circle");
    object->GetTransform().SetLocalScale({ 2, 2, 2 });
    object->AddComponent<CircleCollider>();
    EXPECT_EQ(Hit({ 0.7f, 0.7f }, 0.05f), "circle");
    EXPECT_EQ(Hit({ 0.8f, 0.8f }, 0.05f), "none");
}

} // namespace
} // namespace engine
