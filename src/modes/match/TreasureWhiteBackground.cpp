#include "modes/match/TreasureWhiteBackground.h"

#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Template.h"
#include "level/LevelManager.h"

#include <algorithm>

namespace vistoro {

using engine::Object;
using engine::Ref;

namespace {

constexpr const char* Name = "TreasureWhiteBackground";
constexpr float Around = 1.7f; // its size, in sizes of the thing

} // namespace

void TreasureWhiteBackground::SetTreasureWhiteBackground(const Ref<Object>& item)
{
    const auto picture = item->FindComponent<engine::SpriteRenderer>(true);
    const engine::Rect thing = picture->WorldBounds();
    const Ref<Object> light = engine::Instantiate(LevelManager::Instance()->TreasureWhiteBackground(), item);
    light->SetName(Name);
    light->GetTransform().SetPosition(thing.Center());

    const auto shine = light->GetComponent<engine::SpriteRenderer>();
    const float size = std::max(thing.width, thing.height) * Around / shine->WorldBounds().width;
    light->GetTransform().SetLocalScale(light->GetTransform().LocalScale() * size);
    shine->SetSortingOrder(picture->SortingOrder() - 1);
}

void TreasureWhiteBackground::Recycle(const Ref<Object>& item)
{
    if (const Ref<Object> light = item->Find(Name)) {
        engine::DestroyNow(light);
    }
}

} // namespace vistoro
