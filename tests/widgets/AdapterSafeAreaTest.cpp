#include "widgets/AdapterSafeArea.h"

#include "Game.h"
#include "core/CoreEvents.h"
#include "core/EventMgr.h"
#include "engine/device/Device.h"
#include "engine/render/Screen.h"
#include "engine/ui/Canvas.h"
#include "support/ViewTest.h"

namespace vistoro {
namespace {

using AdapterSafeAreaTest = engine::test::ViewTest;

TEST_F(AdapterSafeAreaTest, PanelsLeaveTheNotchFree)
{
    RegisterGameTypes();
    const auto panel = Make(R"({ "rect": { "anchor": "stretch" }, "components": [ { "type": "AdapterSafeArea" } ] })");
    const auto above =
        Make(R"({ "rect": { "anchor": "stretch" }, "components": [ { "type": "AdapterBannerSafeArea" } ] })");
    Step();
    EXPECT_EQ(RectOf(panel).AnchorMax(), (engine::Vector2 { 1, 1 }));

    engine::Device::Facts().safeArea = { 0, 0.05f, 1, 0.85f };
    Step();
    for (const auto& object : { panel, above }) {
        EXPECT_NEAR(RectOf(object).AnchorMin().y, 0.05f, 0.001f);
        EXPECT_NEAR(RectOf(object).AnchorMax().y, 0.9f, 0.001f);
    }
}

TEST_F(AdapterSafeAreaTest, AListKeepsItsDistanceOnlyFromABanner)
{
    RegisterGameTypes();
    static float banner = 0;
    AdapterBannerSafeArea::SetMeasure([] { return banner; });
    const auto list = Make(
        R"({ "rect": { "anchor": "stretch" }, "components": [ { "type": "AdapterBannerSafeArea", "distance": 36 } ] })");
    Step();
    EXPECT_EQ(RectOf(list).AnchorMin().y, 0);

    banner = 80;
    EventMgr::Instance().Raise(UpdateBannerHeightEvent());
    const float pixelsPerUnit = engine::Screen::Size().x / engine::Canvas::Width;
    EXPECT_NEAR(RectOf(list).AnchorMin().y * engine::Screen::Size().y, banner + 36 * pixelsPerUnit, 0.01f);
}

} // namespace
} // namespace vistoro
