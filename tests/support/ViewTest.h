#pragma once

#include "engine/input/Touches.h"
#include "engine/render/Camera.h"
#include "engine/scene/Template.h"
#include "engine/ui/Canvas.h"
#include "support/TestApp.h"

namespace engine::test {

/// Views on a canvas of 1080 x 1920 units, described as templates, with a finger.
class ViewTest : public AppTest {
protected:
    ViewTest() : canvas(Canvas::Create()) { }

    Ref<Object> Make(std::string_view data, const Ref<Object>& parent = {})
    {
        const Ref<Template> source = KeepAsset(std::make_unique<Template>(Json::Parse(data)));
        source->SetName("test");
        return Instantiate(source, parent ? parent : canvas);
    }

    static RectTransform& RectOf(const Ref<Object>& object) { return *RectTransform::Of(object); }
    /// The object's rectangle as its parent sees it.
    static Rect AreaOf(const Ref<Object>& object)
    {
        const RectTransform& rect = RectOf(object);
        const Vector2 corner = rect.LocalPosition().XY() + rect.GetRect().Position();
        return { corner.x, corner.y, rect.Size().x, rect.Size().y };
    }
    static Vector2 PixelOf(const Ref<Object>& object)
    {
        const RectTransform& rect = RectOf(object);
        return Camera::Interface()->WorldToScreen(rect.ToWorld(rect.GetRect().Center()));
    }

    void Tap(const Ref<Object>& object)
    {
        Touches::ScriptDown(PixelOf(object));
        Step();
        Touches::ScriptUp();
        Step();
    }
    /// Moves the finger by this many canvas units, a piece each frame, and leaves it down.
    void Drag(const Ref<Object>& from, Vector2 way, int frames = 10)
    {
        const Vector2 start = PixelOf(from);
        const float pixelsPerUnit = Camera::Interface()->WorldToScreen({ Canvas::WorldUnitsPerUnit(), 0 }).x
            - Camera::Interface()->WorldToScreen({}).x;
        Touches::ScriptDown(start);
        Step();
        for (int i = 1; i <= frames; ++i) {
            Touches::ScriptMove(start + way * (pixelsPerUnit * static_cast<float>(i) / static_cast<float>(frames)));
            Step();
        }
    }

    Ref<Object> canvas;
};

} // namespace engine::test
