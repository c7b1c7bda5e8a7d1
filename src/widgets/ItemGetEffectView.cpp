#include "widgets/ItemGetEffectView.h"

#include "core/ViewAttribute.h"
#include "engine/render/Texture.h"
#include "engine/scene/Template.h"
#include "engine/types/Type.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Layout.h"
#include "widgets/GameItem.h"
#include "widgets/LevelScreen.h"

#include <algorithm>
#include <map>

namespace vistoro {

using engine::Object;
using engine::Ref;

namespace {

/// From left to right.
constexpr PropsType RowOrder[]
    = { PropsType::Compass, PropsType::Battery, PropsType::Magnifier, PropsType::Hourglasses };

/// The prop's button in the running level, if the player can see it.
Ref<Object> ButtonOf(PropsType type)
{
    const Ref<LevelScreen> screen = LevelScreen::Current();
    Ref<Object> button;
    if (screen && type == PropsType::Compass) {
        button = screen->CompassButton();
    } else if (screen && type == PropsType::Magnifier) {
        button = screen->MagnifierButton();
    } else if (screen && type == PropsType::Battery) {
        button = screen->RadarButton();
        const auto group = button ? button->GetComponent<engine::CanvasGroup>() : nullptr;
        if (!group || group->Alpha() == 0) { // the radar hides by fading
            return {};
        }
    }
    return button && button->IsActiveInTree() ? button : nullptr;
}

} // namespace

void ItemGetEffectView::ItemSprite::Describe(engine::Type<ItemSprite>& type)
{
    type.Field("type", &ItemSprite::type);
    type.Field("sprite", &ItemSprite::sprite);
}

void ItemGetEffectView::Describe(engine::Type<ItemGetEffectView>& type)
{
    type.Base<ViewBase>();
    type.Attribute(ViewAttribute("Views/GigBag/ItemGetEffectView"));
    type.Field("itemSprites", &ItemGetEffectView::itemSprites);
    type.Field("bagItemFather", &ItemGetEffectView::bagItemFather);
    type.Field("orGameItem", &ItemGetEffectView::orGameItem);
}

void ItemGetEffectView::SetData(const std::vector<AnimationItem>& animationItems)
{
    std::map<PropsType, Ref<GameItem>> icons;
    for (const PropsType type : RowOrder) {
        const bool isBought = std::any_of(
            animationItems.begin(), animationItems.end(), [&](const AnimationItem& item) { return item.type == type; });
        if (isBought && SpriteOf(type)) {
            icons[type] = engine::Instantiate(orGameItem, bagItemFather)->GetComponent<GameItem>();
        }
    }
    engine::Layout::Rebuild(bagItemFather); // they start from their places in the row

    actionCount = static_cast<int>(icons.size());
    for (const AnimationItem& item : animationItems) {
        if (const auto icon = icons.find(item.type); icon != icons.end()) {
            icon->second->Show(ButtonOf(item.type), item.type, SpriteOf(item.type), item.getCount,
                { this, &ItemGetEffectView::CompleteAction });
        }
    }
    if (actionCount == 0) {
        CloseSelf();
    }
}

void ItemGetEffectView::CompleteAction()
{
    if (--actionCount == 0) {
        CloseSelf();
    }
}

Ref<engine::Sprite> ItemGetEffectView::SpriteOf(PropsType type) const
{
    const auto found = std::find_if(
        itemSprites.begin(), itemSprites.end(), [&](const ItemSprite& known) { return known.type == type; });
    return found == itemSprites.end() ? nullptr : found->sprite;
}

} // namespace vistoro
