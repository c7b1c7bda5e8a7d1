#include "engine/render/WorldRenderer.h"

#include "engine/app/App.h"
#include "engine/render/Camera.h"
#include "engine/render/LookPainter.h"
#include "engine/render/Screen.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Scenes.h"
#include "engine/types/Type.h"

#include <algorithm>
#include <bit>

namespace engine {

namespace {

/// Grows with the sorting order, then with the nearness to the camera, which looks
/// along the z axis.
std::uint64_t SortingKey(std::int32_t order, float depth)
{
    constexpr std::uint32_t Sign = 0x80000000u;
    const auto bits = std::bit_cast<std::uint32_t>(-depth + 0.0f); // so that -0 equals 0
    const std::uint32_t nearness = (bits & Sign) != 0 ? ~bits : bits | Sign;
    return static_cast<std::uint64_t>(static_cast<std::uint32_t>(order) ^ Sign) << 32 | nearness;
}

/// Neighbouring plain sprites of one texture, handed on together.
class Strip {
public:
    explicit Strip(std::vector<Vertex>& corners) : corners(corners) { corners.clear(); }
    ~Strip() { Flush(); }

    Vertex* Add(const Ref<Texture>& next)
    {
        if (texture == nullptr || !(*texture == next)) {
            Flush();
            texture = &next;
        }
        corners.resize(corners.size() + 4);
        return &corners[corners.size() - 4];
    }
    void Flush()
    {
        if (!corners.empty()) {
            Painter::Quads(*texture, corners);
            corners.clear();
        }
    }

private:
    std::vector<Vertex>& corners;
    const Ref<Texture>* texture = nullptr; // of a sprite that is being drawn
};

} // namespace

void WorldRenderer::Add(WorldGraphic& graphic)
{
    State& state = PerRun<State>();
    graphic.entry = static_cast<int>(state.entries.size());
    state.entries.push_back({ 0, 0, &graphic, dynamic_cast<SpriteRenderer*>(&graphic) });
    state.hasNewcomers = true;
}

void WorldRenderer::Remove(WorldGraphic& graphic)
{
    State& state = PerRun<State>();
    if (graphic.entry >= 0) {
        state.entries[graphic.entry].graphic = nullptr;
        state.hasGaps = true;
        graphic.entry = -1;
    }
}

void WorldRenderer::FindTreePlaces(State& state)
{
    std::uint32_t place = 0;
    const auto visit = [&](const auto& self, const Object& object) -> void {
        if (!object.IsActive()) {
            return;
        }
        for (const auto& component : object.Components()) {
            if (component->GetType().Is(TypeOf<WorldGraphic>())) {
                const int entry = static_cast<const WorldGraphic&>(*component).entry;
                if (entry >= 0) {
                    state.entries[entry].treePlace = ++place;
                }
            }
        }
        object.VisitChildren([&](const Object& child) { self(self, child); });
    };
    for (const Ref<Object>& root : Scenes::AllRoots()) {
        visit(visit, *root);
    }
}

void WorldRenderer::Sort(State& state)
{
    if (state.hasGaps) {
        std::erase_if(state.entries, [](const Entry& entry) { return entry.graphic == nullptr; });
        for (std::size_t i = 0; i < state.entries.size(); ++i) {
            state.entries[i].graphic->entry = static_cast<int>(i);
        }
        state.hasGaps = false;
    }
    if (state.hasNewcomers || state.treeVersion != Scenes::TreeVersion()) {
        FindTreePlaces(state);
        state.hasNewcomers = false;
        state.treeVersion = Scenes::TreeVersion();
    }
    for (Entry& entry : state.entries) {
        entry.key = SortingKey(entry.graphic->sortingOrder, entry.graphic->GetTransform().LocalToWorld().origin.z);
    }
    if (!std::is_sorted(state.entries.begin(), state.entries.end())) {
        std::sort(state.entries.begin(), state.entries.end());
        for (std::size_t i = 0; i < state.entries.size(); ++i) {
            state.entries[i].graphic->entry = static_cast<int>(i);
        }
    }
}

void WorldRenderer::Draw()
{
    const Ref<Camera> camera = Camera::Main();
    if (!camera) {
        return;
    }
    State& state = PerRun<State>();
    Sort(state);

    const Affine view = camera->ToScreen();
    const Vector2 screen = Screen::Size();
    Strip strip(state.corners);
    for (const Entry& entry : state.entries) {
        if (entry.sprite == nullptr) {
            strip.Flush();
            App::Guard([&] { entry.graphic->DrawInWorld(view); });
            continue;
        }
        const SpriteRenderer& sprite = *entry.sprite;
        Vertex corners[4];
        if (!sprite.MakeCorners(view, screen, corners)) {
            continue;
        }
        const Ref<Texture>& texture = sprite.sprite->GetTexture();
        if (!entry.graphic->look) {
            std::copy_n(corners, 4, strip.Add(texture));
        } else {
            strip.Flush();
            LookPainter::Quads(
                entry.graphic->look, texture, corners, view * sprite.GetTransform().LocalToWorld().Flat());
        }
    }
}

void WorldGraphic::Describe(Type<WorldGraphic>& type)
{
    type.Base<Component>();
    type.Field("sortingOrder", &WorldGraphic::sortingOrder);
    type.Field("look", &WorldGraphic::look);
}

void WorldGraphic::OnEnable()
{
    WorldRenderer::Add(*this);
}

void WorldGraphic::OnDisable()
{
    WorldRenderer::Remove(*this);
}

} // namespace engine
