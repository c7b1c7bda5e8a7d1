#pragma once

#include "engine/scene/Component.h"
#include "engine/types/Callback.h"
#include "engine/types/Curve.h"

#include <vector>

namespace engine {
class RectTransform;
class Selectable;
} // namespace engine

namespace vistoro {

/// The bar that multiplies a reward: a pointer sweeps over its zones, and where it stops
/// counts.
class MulSliderWidget : public engine::Component {
public:
    using Listener = engine::Callback<void(int multiplier)>;

    /// A zone around the bar's middle, on top of the wider ones behind it in the list.
    struct MulSliderData {
        static void Describe(engine::Type<MulSliderData>& type);
        float offset = 0; ///< canvas units from the middle to either end
        int mul = 0;
    };

    static void Describe(engine::Type<MulSliderWidget>& type);

    /// The pointer starts at the left end. The listener hears of the multiplier under it
    /// with every step. A finger on `button` holds the pointer: the best zone would be gone before it lifts.
    void InitWidget(Listener onUpdate, engine::Ref<engine::Selectable> button = {});
    void StopPoint() { isMoving = false; }
    void UpdateSliderMul();

    void OnUpdate() override;

private:
    void MovePoint();

    std::vector<MulSliderData> mulSliderDatas; // from the narrowest to the widest
    engine::Ref<engine::RectTransform> rectPoint;
    engine::Curve curve; // of one way
    float duration = 1; // seconds, one way
    Listener onUpdateAction;
    engine::Ref<engine::Selectable> stopButton;
    float sweep = 0; // 0 to 1 on the way to the right, to 2 on the way back
    bool isMoving = false;
};

} // namespace vistoro
