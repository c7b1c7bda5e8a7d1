/*
 * Draws the interface from a list of visible entries that is kept from frame to frame. The list is
 * made again only when the camera's transform or the version of DrawingOrder has changed;
 * FindVisible then also brings the graphics' triangles up to date through GraphicPainter. Painting
 * goes through the list in drawing order in every frame.
 */
#include "engine/ui/InterfaceRenderer.h"

#include "engine/app/App.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/ui/DrawingOrder.h"
#include "engine/ui/GraphicPainter.h"

namespace engine {

namespace {

/// Something that can be seen in this frame.
struct Visible {
    Ref<Graphic> graphic;
    Ref<Component> other; // one that draws itself
    float alpha = 1;
    std::optional<Clip> window;
};

struct RendererState {
    std::vector<Visible> visible;
    std::uint32_t seenOrder = 0;
    Affine worldToScreen;
    std::uint32_t screenVersion = 0;
};

void FindVisible(RendererState& state)
{
    const Rect screen { 0, 0, Screen::Size().x, Screen::Size().y };
    const DrawingOrder& order = DrawingOrder::Current();
    state.visible.clear();
    for (const DrawingOrder::Entry& entry : order.Entries()) {
        const float alpha = order.GroupOf(entry).alpha;
        const std::optional<Clip> window = order.WindowOf(entry);
        // A graphic has bounds to test against its window, cut to the screen; for one that draws
        // itself none are known, so its alpha decides.
        const bool isVisible = entry.graphic ? GraphicPainter::Prepare(*entry.graphic, state.worldToScreen,
                                   state.screenVersion, alpha, window ? window->area.Intersection(screen) : screen)
                                             : entry.other && alpha > 0;
        if (isVisible) {
            state.visible.push_back({ entry.graphic, entry.other, alpha, window });
        }
    }
}

} // namespace

void InterfaceRenderer::Draw()
{
    RendererState& state = PerRun<RendererState>();
    const Affine worldToScreen = Camera::Interface()->ToScreen();
    // Version 0 means that nothing was drawn yet, so the first frame gets its list even if the
    // transform equals the initial one.
    const bool isOtherScreen = state.screenVersion == 0 || worldToScreen != state.worldToScreen;
    if (isOtherScreen) {
        state.worldToScreen = worldToScreen;
        ++state.screenVersion;
    }
    if (const std::uint32_t version = DrawingOrder::Version(); isOtherScreen || version != state.seenOrder) {
        state.seenOrder = version; // what changes while it is drawn waits for the next frame
        FindVisible(state);
    }
    std::optional<Clip> window;
    for (const Visible& visible : state.visible) {
        // The clip is set only where it changes: entries with windows none, A, A, none need two
        // calls.
        if (visible.window != window) {
            window = visible.window;
            Painter::SetClip(window);
        }
        if (visible.graphic) {
            GraphicPainter::Paint(*visible.graphic, worldToScreen);
        } else if (auto* drawn = dynamic_cast<DrawsInView*>(visible.other.Get())) {
            App::Guard([&] { drawn->DrawInView(worldToScreen, visible.alpha); });
        }
    }
    // Otherwise the last entry's window would cut off what is painted next.
    Painter::SetClip({});
}

} // namespace engine
