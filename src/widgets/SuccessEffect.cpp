#include "widgets/SuccessEffect.h"

#include "core/EngineExtensions.h"
#include "core/MusicManager.h"
#include "engine/types/Type.h"
#include "engine/ui/Image.h"

namespace vistoro {

void SuccessEffect::Describe(engine::Type<SuccessEffect>& type)
{
    type.Base<FoundItemFlight>();
}

void SuccessEffect::ShowEffect(const engine::Ref<engine::Sprite>& sprite, engine::Vector2 startPos,
    engine::Vector2 endPos, bool isShowItemBanner, engine::Action completeAction)
{
    this->isShowItemBanner = isShowItemBanner;
    endAction = std::move(completeAction);
    const engine::Vector3 scale = GetTransform().LocalScale();
    PopUp(sprite, startPos, scale * startScale, scale,
        { this, [this, endPos] { Fly(endPos, { this, &SuccessEffect::OnArrived }); } });
}

void SuccessEffect::OnArrived()
{
    MusicManager::Instance()->PlayEffectMusic(ESoundType::TreasureCollect);
    std::exchange(endAction, {})();
    if (!isShowItemBanner) {
        EngineExtensions::UpdateActive(effect, true);
    }
    EngineExtensions::UpdateActive(_image, false);
    const engine::Ref<engine::Object> object(&GetObject());
    EngineExtensions::StartDelayed(*this, 1.0, [object] { engine::Destroy(object); }); // when the burst is over
}

} // namespace vistoro
