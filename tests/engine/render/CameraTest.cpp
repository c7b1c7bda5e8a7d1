#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/types/Type.h"
#include "support/TestApp.h"

namespace engine {
namespace {

class CameraTest : public test::AppTest {
protected:
    CameraTest()
    {
        Screen::SetWindowSize(500, 1000);
        const Ref<Object> object = Object::Create("camera");
        object->SetTag("MainCamera");
        object->GetTransform().SetPosition({ 3, -2, -10 });
        object->AddComponent<Camera>();
    }
};

TEST_F(CameraTest, ConvertsWithThePlaceAndSizeOfThisMoment)
{
    const Ref<Camera> camera = Camera::Main();
    EXPECT_EQ(camera->ScreenToWorld({ 250, 500 }), (Vector3 { 3, -2, 0 }));
    EXPECT_EQ(camera->ScreenToWorld({ 0, 1000 }), (Vector3 { 0.5f, 3, 0 }));
    camera->SetSize(10);
    EXPECT_EQ(camera->ScreenToWorld({ 0, 1000 }), (Vector3 { -2, 8, 0 }));
    EXPECT_EQ(camera->WorldToScreen({ -2, 8, 4 }), (Vector2 { 0, 1000 }));
    EXPECT_EQ(camera->VisibleArea(), (Rect { -2, -12, 10, 20 }));
    camera->GetTransform().SetPosition({ 0, 0, -10 });
    EXPECT_EQ(camera->ScreenToWorld({ 0, 1000 }), (Vector3 { -5, 10, 0 }));
    EXPECT_EQ(camera->ScreenToRay({ 0, 1000 }).origin, (Vector3 { -5, 10, -10 }));
    EXPECT_EQ(camera->ToScreen().Apply({ -5, 10 }), (Vector2 { 0, 1000 }));
}

TEST_F(CameraTest, TheInterfaceHasItsOwn)
{
    const Ref<Camera> interface = Camera::Interface();
    EXPECT_EQ(interface->ScreenToWorld({ 250, 0 }), (Vector3 { 0, -5, 0 }));
    EXPECT_FALSE(interface == Camera::Main());
    Camera::Main()->GetObject().SetActive(false);
    EXPECT_FALSE(Camera::Main());
}

TEST_F(CameraTest, TheScreenTellsWhenItChanges)
{
    struct Case {
        int width, height, screenWidth, bar;
    };
    for (const Case& window : { Case { 540, 960, 540, 0 }, { 650, 1000, 650, 0 }, { 1000, 900, 585, 207 },
             { 400, 1000, 400, 0 }, { 1, 1, 1, 0 } }) {
        int notices = 0;
        const Event<>::Listener listener([&] { ++notices; });
        Screen::Resized().Add(listener);
        Screen::SetWindowSize(window.width, window.height);
        Screen::SetWindowSize(window.width, window.height);
        Screen::Resized().Remove(listener);
        EXPECT_EQ(Screen::Width(), window.screenWidth);
        EXPECT_EQ(Screen::Height(), window.height);
        EXPECT_EQ(Screen::BarWidth(), window.bar);
        EXPECT_EQ(notices, 1);
    }
}

} // namespace
} // namespace engine
