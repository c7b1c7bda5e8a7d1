#pragma once

#include "hud/BottomItemTip.h"

namespace engine {
class Image;
class Sprite;
} // namespace engine

namespace vistoro {

/// The bubble that shows a thing of the list large, for a few seconds. Nobody opens it yet.
class CollectShowBigImageTip : public BottomItemTip {
public:
    static void Describe(engine::Type<CollectShowBigImageTip>& type);

    static void ShowCollectShowBigImageTipAsync(const engine::Ref<engine::Sprite>& sprite, const Entry& entry);

private:
    static engine::Task<> LoadAndShow(engine::Ref<engine::Sprite> sprite, Entry entry);
    void CollectShowBigImageTipGame(const engine::Ref<engine::Sprite>& sprite, const Entry& entry);

    engine::Ref<engine::Image> mainImage;
};

} // namespace vistoro
