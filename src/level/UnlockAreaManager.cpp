#include "level/UnlockAreaManager.h"

#include "engine/physics/Collider.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Template.h"
#include "engine/types/Type.h"
#include "level/GameTouchManager.h"
#include "widgets/AnimationVanish.h"
#include "widgets/WaveAnimation.h"

#include <algorithm>
#include <array>

namespace vistoro {

using engine::Object;
using engine::Ref;
using engine::Vector2;
using engine::Vector3;

namespace {

constexpr std::array AllAreas { 1, 2, 3, 4 };

// Where the covers stand; they are drawn for pictures of one size. In front of the things
// below them, so that a tap meets them first.
constexpr float CoverDepth = -5;
constexpr float CloudRim = 0.3f; // of their picture, world units: most of a thing still shows there
constexpr std::array CloudPlaces { Vector2 { 10.59f, 11.91f }, Vector2 { 33.62f, 11.91f }, Vector2 { 10.59f, 50.95f },
    Vector2 { 33.62f, 50.95f } };
constexpr std::array WavePlaces { Vector2 { 0, 0 }, Vector2 { 21, 0 }, Vector2 { 0, 34.84f }, Vector2 { 21, 34.84f } };

bool IsArea(int area)
{
    return area >= AllAreas.front() && area <= AllAreas.back();
}

std::vector<int> Without(const std::vector<int>& areas)
{
    std::vector<int> others(AllAreas.begin(), AllAreas.end());
    std::erase_if(others, [&](int area) { return std::find(areas.begin(), areas.end(), area) != areas.end(); });
    return others;
}

} // namespace

void UnlockAreaManager::Describe(engine::Type<UnlockAreaManager>& type)
{
    type.Base<ComponentSingletonBase>();
    type.Attribute(ComponentSingletonAttribute(EComponentSingletonType::ExitsInScene));
    type.Field("oceanUnlockAnimation", &UnlockAreaManager::oceanUnlockAnimation);
    type.Field("cloudUnlockAnimation", &UnlockAreaManager::cloudUnlockAnimation);
}

MyRect UnlockAreaManager::AreaRect(int area, Vector2 tile)
{
    const Vector2 size = tile * 2;
    const Vector2 corner { area % 2 == 0 ? size.x : 0, area > 2 ? size.y : 0 };
    return MyRect(corner + tile, size.x, size.y);
}

engine::AssetLoad UnlockAreaManager::LoadCovers(bool hasWaves) const
{
    return engine::Assets::Load<engine::Template>((hasWaves ? oceanUnlockAnimation : cloudUnlockAnimation)->Name());
}

MyRect UnlockAreaManager::UnlockMapInit(const std::vector<int>& lockArea, Vector2 tile, bool waves)
{
    hasWaves = waves;
    for (const int area : lockArea) {
        if (IsArea(area)) {
            Cover(area);
        }
    }
    return Around(Without(lockArea), tile);
}

MyRect UnlockAreaManager::UnlockMapArea(const std::vector<int>& unlockArea, Vector2 tile, float flight)
{
    for (const int area : unlockArea) {
        Uncover(area);
    }
    return LetCameraInto(unlockArea, tile, flight);
}

MyRect UnlockAreaManager::LetCameraInto(const std::vector<int>& unlockArea, Vector2 tile, float flight)
{
    const MyRect open = Around(unlockArea, tile);
    GameTouchManager::Instance()->SetArea(open.LeftBottom(), open.TopRight(), flight);
    return open;
}

bool UnlockAreaManager::Hides(Vector2 point) const
{
    return std::ranges::any_of(AllAreas, [&](int area) { return Hides(point, area); });
}

bool UnlockAreaManager::Hides(Vector2 point, int area) const
{
    const auto cover = covers.find(area);
    const auto picture = cover != covers.end() ? cover->second->FindComponent<engine::SpriteRenderer>() : nullptr;
    if (!picture) {
        return false;
    }
    const float rim = hasWaves ? 0 : CloudRim;
    const engine::Rect all = picture->WorldBounds();
    return engine::Rect { all.x + rim, all.y + rim, all.width - 2 * rim, all.height - 2 * rim }.Contains(point);
}

void UnlockAreaManager::ClearUnlockArea()
{
    covers.clear();
    if (transformPar) {
        for (const Ref<Object>& cover : transformPar->Children()) {
            engine::Destroy(cover);
        }
    }
}

void UnlockAreaManager::Cover(int area)
{
    if (!transformPar) {
        transformPar = Object::Create("transformPar", Ref<Object>(&GetObject()));
    }
    const Vector2 place = (hasWaves ? WavePlaces : CloudPlaces)[static_cast<std::size_t>(area - 1)];
    const Ref<Object> cover = engine::Instantiate(hasWaves ? oceanUnlockAnimation : cloudUnlockAnimation, transformPar);
    cover->GetTransform().SetPosition({ place.x, place.y, CoverDepth });
    covers[area] = cover;
}

void UnlockAreaManager::Uncover(int area)
{
    const auto cover = covers.extract(area);
    if (cover.empty()) {
        return; // it was open
    }
    if (const auto obstacle = cover.mapped()->FindComponent<engine::BoxCollider>()) {
        obstacle->SetEnabled(false); // what shows between parting clouds can be tapped
    }
    if (const auto cloud = cover.mapped()->FindComponent<AnimationVanish>()) {
        cloud->Fail();
    } else if (const auto wave = cover.mapped()->FindComponent<WaveAnimation>()) {
        wave->Unlock();
    }
}

MyRect UnlockAreaManager::Around(const std::vector<int>& areas, Vector2 tile)
{
    std::vector<MyRect> rects;
    for (const int area : areas) {
        if (IsArea(area)) {
            rects.push_back(AreaRect(area, tile));
        }
    }
    return MyRect::AddMyRect(rects);
}

} // namespace vistoro
