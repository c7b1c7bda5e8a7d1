#pragma once

#include "engine/scene/Component.h"
#include "progression/quests/ContinuousTaskData.h"

namespace engine {
class Image;
}

namespace vistoro {

/// One find on the ring of the perfect quest. It fills the ring from the start up to its own
/// end; the points before it lie above and hide the rest.
class ContinuousTaskViewUIPointImage : public engine::Component {
public:
    static void Describe(engine::Type<ContinuousTaskViewUIPointImage>& type);

    void Init(float minFillAmount, float maxFillAmount); ///< hidden until there is a find
    void Show(EFindTreasureType find, bool isAnimation);
    void ClickError(); ///< the find is lost

private:
    void ShowColor(const engine::Color& color);

    engine::Ref<engine::Image> image;
    engine::Color green, yellow, red;
    float minFillAmount = 0, maxFillAmount = 1;
};

} // namespace vistoro
