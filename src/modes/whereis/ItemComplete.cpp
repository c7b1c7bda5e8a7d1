#include "modes/whereis/ItemComplete.h"

#include "engine/anim/Tween.h"
#include "engine/types/Type.h"
#include "engine/ui/Image.h"

namespace vistoro {

namespace {

constexpr float FlightSeconds = 0.33f;

} // namespace

void ItemComplete::Describe(engine::Type<ItemComplete>& type)
{
    type.Base<engine::Component>();
    type.Field("_itemImage", &ItemComplete::_itemImage);
    type.Field("_circle", &ItemComplete::_circle);
}

void ItemComplete::ShowCompleteAnmi(const engine::Ref<engine::Sprite>& sprite, const engine::Vector3& start,
    const engine::Vector3& end, engine::Action complete)
{
    engine::KillTweens(GetTransform());
    std::exchange(_completeAction, std::move(complete))();
    _itemImage->SetSprite(sprite);
    _circle->SetActive(true);
    GetTransform().SetPosition(start);
    engine::MoveWorld(GetTransform(), end, FlightSeconds).OnComplete({ this, &ItemComplete::ResetTransform });
}

void ItemComplete::ResetTransform()
{
    _circle->SetActive(false);
    std::exchange(_completeAction, {})();
}

} // namespace vistoro
