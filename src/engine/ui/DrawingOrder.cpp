#include "engine/ui/DrawingOrder.h"

#include "engine/app/App.h"
#include "engine/render/Camera.h"
#include "engine/scene/Scenes.h"
#include "engine/types/Type.h"
#include "engine/ui/InterfaceRenderer.h"
#include "engine/ui/RectMask.h"

#include <algorithm>
#include <unordered_map>

namespace engine {

namespace {

// They only ever grow, through all runs, and so need no reset.
std::uint32_t orderChanges = 0;
std::uint32_t moves = 0;

struct OrderState {
    std::vector<Ref<Canvas>> canvases;
    DrawingOrder order;
};

enum class Role { None, Graphic, Canvas, Group, Tester, Mask, DrawsItself };

/// What components of a class mean here. Most mean nothing, and finding that out
/// takes so many casts that the answer is kept.
Role RoleOf(const Component& component)
{
    static std::unordered_map<const TypeInfo*, Role> known;
    const auto [entry, isNew] = known.try_emplace(&component.GetType(), Role::None);
    if (isNew) {
        const auto is = [&](const TypeInfo& type) { return component.GetType().Is(type); };
        entry->second = is(TypeOf<Graphic>())                         ? Role::Graphic
            : is(TypeOf<Canvas>())                                    ? Role::Canvas
            : is(TypeOf<CanvasGroup>())                               ? Role::Group
            : is(TypeOf<HitTester>())                                 ? Role::Tester
            : is(TypeOf<RectMask>())                                  ? Role::Mask
            : dynamic_cast<const DrawsInView*>(&component) != nullptr ? Role::DrawsItself
                                                                      : Role::None;
    }
    return entry->second;
}

Clip ClipOf(const RectMask& mask, const Affine& worldToScreen)
{
    const Ref<RectTransform> rect = RectTransform::Of(&mask.GetObject());
    if (!rect) {
        return {};
    }
    const Rect pixels = rect->BoundsThrough(worldToScreen);
    const Vector4& soft = mask.SoftEdges();
    if (soft == Vector4() || rect->Size().x <= 0) {
        return { pixels, {} };
    }
    const float scale = pixels.width / rect->Size().x;
    return { pixels, { pixels, { soft.x * scale, soft.y * scale, soft.z * scale, soft.w * scale } } };
}

} // namespace

/// What holds for an object because of those above it.
struct DrawingOrder::Branch {
    int group = -1, window = -1;
    int sortingOrder = 0;
    Ref<Canvas> canvas;
};

DrawingOrder& DrawingOrder::Current()
{
    DrawingOrder& order = PerRun<OrderState>().order;
    const std::uint32_t tree = Scenes::TreeVersion();
    if (order.seenTree != tree || order.seenOrder != orderChanges) {
        order.seenTree = tree;
        order.seenOrder = orderChanges;
        order.Collect();
    }
    order.Settle();
    return order;
}

void DrawingOrder::Collect()
{
    entries.clear();
    groups.clear();
    windows.clear();
    for (const Ref<Canvas>& canvas : PerRun<OrderState>().canvases) {
        if (canvas) {
            const Ref<Object> parent = canvas->GetObject().Parent();
            if (!parent || !Canvas::Of(*parent)) {
                Collect(canvas->GetObject(), {});
            }
        }
    }
    std::ranges::stable_sort(entries, {}, &Entry::sortingOrder);
}

void DrawingOrder::Collect(Object& object, Branch branch)
{
    if (!object.IsActive()) {
        return;
    }
    // Groups and canvases act on the object's own graphics too, wherever they stand in the list.
    Ref<RectMask> mask;
    for (const auto& component : object.Components()) {
        const Role role = component->Exists() ? RoleOf(*component) : Role::None;
        if (role == Role::Canvas) {
            if (!component->IsEnabled()) {
                return;
            }
            branch.canvas = static_cast<Canvas*>(component.get());
            if (branch.canvas->SortingOrder() != Canvas::ParentsOrder) {
                branch.sortingOrder = branch.canvas->SortingOrder();
                branch.window = -1;
            }
        } else if (role == Role::Group && component->IsEnabled()) {
            groups.push_back({ branch.group, static_cast<CanvasGroup*>(component.get()), {}, {} });
            branch.group = static_cast<int>(groups.size()) - 1;
        } else if (role == Role::Tester) {
            groups.push_back({ branch.group, {}, static_cast<HitTester*>(component.get()), {} });
            branch.group = static_cast<int>(groups.size()) - 1;
        } else if (role == Role::Mask) {
            mask = component->IsEnabled() ? static_cast<RectMask*>(component.get()) : nullptr;
        }
    }
    for (const auto& component : object.Components()) {
        if (component->Exists() && component->IsEnabled()) {
            const Role role = RoleOf(*component);
            if (role == Role::Graphic) {
                auto* graphic = static_cast<Graphic*>(component.get());
                entries.push_back({ graphic, {}, branch.group, graphic->IsMasked() ? branch.window : -1,
                    branch.sortingOrder, branch.canvas });
            } else if (role == Role::DrawsItself) {
                entries.push_back(
                    { {}, component.get(), branch.group, branch.window, branch.sortingOrder, branch.canvas });
            }
        }
    }
    if (mask) {
        windows.push_back({ branch.window, mask, {} });
        branch.window = static_cast<int>(windows.size()) - 1;
    }
    object.VisitChildren([&](Object& child) { Collect(child, branch); });
}

void DrawingOrder::Settle()
{
    for (Group& group : groups) {
        group.state = group.above < 0 ? CanvasGroup::State() : groups[group.above].state;
        if (group.group) {
            group.state.alpha = group.group->Alpha() * (group.group->FadesAlone() ? 1 : group.state.alpha);
            group.state.interactable &= group.group->IsInteractable();
            group.state.blocksInput &= group.group->BlocksInput();
        }
        if (group.tester) {
            group.state.interactable &= group.tester->IsEnabled();
        }
    }
    if (windows.empty()) {
        return;
    }
    const Affine worldToScreen = Camera::Interface()->ToScreen();
    for (Window& window : windows) {
        window.clip = window.mask ? ClipOf(*window.mask, worldToScreen) : Clip();
        if (window.above >= 0) {
            const Clip& above = windows[window.above].clip;
            window.clip.area = window.clip.area.Intersection(above.area);
            if (window.clip.edges == SoftEdges()) {
                window.clip.edges = above.edges;
            }
        }
    }
}

CanvasGroup::State DrawingOrder::GroupOf(const Entry& entry) const
{
    return entry.group < 0 ? CanvasGroup::State() : groups[entry.group].state;
}

std::optional<Clip> DrawingOrder::WindowOf(const Entry& entry) const
{
    return entry.window < 0 ? std::nullopt : std::optional(windows[entry.window].clip);
}

DrawingOrder::Hit DrawingOrder::Find(Vector2 pixel) const
{
    for (std::size_t i = entries.size(); i-- > 0;) {
        const Entry& entry = entries[i];
        if (!entry.graphic || !entry.graphic->TakesTouches() || !entry.canvas || !entry.canvas->TakesTouches()) {
            continue;
        }
        const CanvasGroup::State group = GroupOf(entry);
        if (!group.blocksInput || (entry.window >= 0 && !windows[entry.window].clip.area.Contains(pixel))) {
            continue;
        }
        if (entry.graphic->GetRectTransform().ContainsScreenPoint(pixel)) {
            return { entry.graphic, group.interactable };
        }
    }
    return {};
}

void DrawingOrder::Add(Canvas& canvas)
{
    // In order of creation, so that one that was hidden for a while is back in its place.
    auto& canvases = PerRun<OrderState>().canvases;
    const auto later = std::ranges::find_if(
        canvases, [&](const Ref<Canvas>& other) { return other && other->CreationNumber() > canvas.CreationNumber(); });
    canvases.insert(later, Ref<Canvas>(&canvas));
    MarkChanged();
}

void DrawingOrder::Remove(Canvas& canvas)
{
    std::erase_if(PerRun<OrderState>().canvases, [&](const Ref<Canvas>& other) { return !other || other == &canvas; });
    MarkChanged();
}

void DrawingOrder::MarkChanged()
{
    ++orderChanges;
}

void DrawingOrder::MarkMoved()
{
    ++moves;
}

std::uint32_t DrawingOrder::Version()
{
    return Scenes::TreeVersion() + orderChanges + moves;
}

} // namespace engine
