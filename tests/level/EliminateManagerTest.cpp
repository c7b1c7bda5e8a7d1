#include "level/EliminateManager.h"
#include "engine/assets/Bundle.h"
#include "engine/assets/BundleWriter.h"
#include "engine/render/Camera.h"
#include "engine/render/SpriteRenderer.h"
#include "support/Picture.h"
#include "support/TestApp.h"

namespace vistoro {
namespace {

using namespace engine;

class EliminateManagerTest : public engine::test::AppTest { };

TEST_F(EliminateManagerTest, ATileIsSharpBeforeAQuickSwipeBringsItIntoSight)
{
    constexpr int Side = 1024;
    constexpr std::int64_t Whole = std::int64_t { Side } * Side * 4 * 85 / 64; // with its three smaller copies
    Draw({ 200, 400 });
    const Ref<Camera> camera = Object::Create("camera")->AddComponent<Camera>();
    camera->SetSize(2);
    BundleWriter writer("map");
    writer.AddPicture("tile", engine::test::Plain(engine::test::Red, Side, Side).EncodePng());
    const Ref<Bundle> bundle = Bundle::FromMemory(writer.Finish(), "map.bundle");
    const std::int64_t others = Texture::DeviceBytes();
    const Ref<SpriteRenderer> tile = Object::Create("tile")->AddComponent<SpriteRenderer>();
    tile->SetSprite(bundle->Find<Sprite>("tile"));
    tile->GetTransform().SetPosition({ 20, 0, 0 });
    const Ref<EliminateManager> culling = Object::Create("culling")->AddComponent<EliminateManager>();
    culling->AddMap(tile);
    culling->StartEliminate({ 40, 5 }, camera);
    constexpr float Start = 12;
    camera->GetTransform().SetPosition({ Start, 0, -10 }); // where a level begins: that is no swipe
    Step(60);
    EXPECT_LT(Texture::DeviceBytes() - others, Whole / 3);

    constexpr float Swipe = 0.1f; // of the screen's width in a frame
    for (float x = Start; camera->VisibleArea().Right() < tile->WorldBounds().x;
         x += camera->VisibleArea().width * Swipe) {
        camera->GetTransform().SetPosition({ x, 0, -10 });
        Step();
    }
    EXPECT_EQ(Texture::DeviceBytes() - others, Whole);
}

} // namespace
} // namespace vistoro
