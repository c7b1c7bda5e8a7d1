#pragma once

#include "core/GameTypes.h"
#include "core/ViewBase.h"

#include <vector>

namespace engine {
class Sprite;
class Template;
} // namespace engine

namespace vistoro {

/// Shows what a bought bag has brought: one icon for each kind of prop pops up in a row and
/// flies to its button in the level, see `GameItem`. It closes itself after the last one.
///
///     const auto show = [items](const engine::Ref<ItemGetEffectView>& view) { view->SetData(items); };
///     ViewMgr::Instance()->ShowView<ItemGetEffectView>({ .opened = show });
class ItemGetEffectView : public ViewBase {
public:
    static void Describe(engine::Type<ItemGetEffectView>& type);

    struct AnimationItem {
        PropsType type {};
        int getCount = 0; ///< how many were bought
    };
    /// The picture of a kind. Without one a kind is not shown.
    struct ItemSprite {
        static void Describe(engine::Type<ItemSprite>& type);
        PropsType type {};
        engine::Ref<engine::Sprite> sprite;
    };

    void SetData(const std::vector<AnimationItem>& animationItems);

    std::string ClassName() const override { return {}; }
    std::string ViewName() const override { return {}; }
    EViewLayer ViewLayer() const override { return EViewLayer::TipLayer; }
    EViewShow ViewShow() const override { return EViewShow::None; }
    EViewClose ViewClose() const override { return EViewClose::None; }
    void Back() override { } // the buttons count what arrives

private:
    void CompleteAction();
    engine::Ref<engine::Sprite> SpriteOf(PropsType type) const;

    std::vector<ItemSprite> itemSprites;
    engine::Ref<engine::Object> bagItemFather; ///< the row
    engine::Ref<engine::Template> orGameItem;
    int actionCount = 0; ///< icons that have not ended yet
};

} // namespace vistoro
