#pragma once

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

    Ref<Object> canvas;
};

} // namespace engine::test
