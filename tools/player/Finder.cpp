#include "player/Finder.h"

#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Scenes.h"
#include "engine/text/Label.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/RectTransform.h"

#include <fmt/format.h>

namespace player {

using namespace engine;

namespace {

/// What it was made from: copies of a template have "(Clone)" behind their names.
std::string_view PlainName(std::string_view name)
{
    constexpr std::string_view Copy = "(Clone)";
    return name.ends_with(Copy) ? name.substr(0, name.size() - Copy.size()) : name;
}

bool EndsWithPath(const Object& object, std::string_view path)
{
    const auto slash = path.rfind('/');
    if (PlainName(object.Name()) != PlainName(path.substr(slash == std::string_view::npos ? 0 : slash + 1))) {
        return false;
    }
    return slash == std::string_view::npos
        || (object.ParentInTree() != nullptr && EndsWithPath(*object.ParentInTree(), path.substr(0, slash)));
}

template <class Fits> Ref<Object> FindFirst(const Fits& fits)
{
    Ref<Object> hidden, shown;
    for (const Ref<Object>& root : Scenes::AllRoots()) {
        root->VisitAll([&](Object& object) {
            if (!shown && fits(object) && object.IsActiveInTree()) {
                (IsVisible(object) ? shown : hidden) = &object;
            }
        });
    }
    return shown ? shown : hidden;
}

void DescribeBelow(const Object& object, int depth, std::string& out)
{
    const Vector3 place = object.GetTransform().Position();
    out += fmt::format("{:{}}{}{} ({:.2f}, {:.2f})", "", depth * 2, object.Name(),
        object.IsActive() ? "" : " [inactive]", place.x, place.y);
    if (const auto rect = RectTransform::Of(const_cast<Object*>(&object))) {
        out += fmt::format(" {:.0f}x{:.0f}", rect->Size().x, rect->Size().y);
    }
    for (const auto& component : object.Components()) {
        out += " " + component->GetType().Name();
        if (const auto* label = dynamic_cast<const Label*>(component.get())) {
            out += " \"" + label->Text() + "\"";
        }
    }
    out += '\n';
    object.VisitChildren([&](const Object& child) { DescribeBelow(child, depth + 1, out); });
}

} // namespace

Ref<Object> FindObject(std::string_view name)
{
    return FindFirst([name](const Object& object) { return EndsWithPath(object, name); });
}

Ref<Object> FindByClass(std::string_view className)
{
    return FindFirst([className](const Object& object) {
        for (const auto& component : object.Components()) {
            if (component->IsRunning() && component->GetType().Name() == className) {
                return true;
            }
        }
        return false;
    });
}

bool IsVisible(const Object& object)
{
    const Vector2 center = ScreenCenter(object);
    return object.IsActiveInTree() && CanvasGroup::StateOf(object).alpha > 0.01f
        && Rect { 0, 0, Screen::Size().x, Screen::Size().y }.Contains(center);
}

Vector2 ScreenCenter(const Object& object)
{
    if (const auto* rect = dynamic_cast<const RectTransform*>(&object.GetTransform())) {
        const auto corners = rect->WorldCorners();
        return Camera::Interface()->WorldToScreen((corners[0] + corners[2]) * 0.5f);
    }
    const auto sprite = object.FindComponent<SpriteRenderer>();
    const Vector2 place = sprite ? sprite->WorldBounds().Center() : object.GetTransform().Position().XY();
    const Ref<Camera> camera = Camera::Main();
    return camera ? camera->WorldToScreen(place) : place;
}

std::optional<std::string> TextOf(const Object& object)
{
    const auto label = object.FindComponent<Label>();
    return label ? std::optional(label->Text()) : std::nullopt;
}

std::string DescribeTree()
{
    std::string out;
    for (const Ref<Object>& root : Scenes::AllRoots()) {
        DescribeBelow(*root, 0, out);
    }
    return out;
}

} // namespace player
