#pragma once

#include "engine/scene/Component.h"
#include "engine/types/Callback.h"
#include "engine/types/Curve.h"

#include <vector>

namespace engine {
class Template;
}

namespace vistoro {

/// One way that coins may take: marks that bend it, in order.
struct Paths {
    static void Describe(engine::Type<Paths>& type);
    std::vector<engine::Ref<engine::Object>> path;
};

/// Sends coins to a counter, one after another, each on a way drawn by lot. Several flights
/// may be in the air at once.
class FlyCoinControl : public engine::Component {
public:
    static void Describe(engine::Type<FlyCoinControl>& type);

    using NumberAction = engine::Callback<void(int number)>;

    /// The first coin leaves at once. `onNumEndAction` hears of each one that lands, counted
    /// from 1, and `onEndAction` of the last. Returns how many seconds it will take.
    float StartAnimation(int count, const engine::Vector3& starPos, const engine::Ref<engine::Object>& endPos,
        engine::Action onEndAction, NumberAction onNumEndAction);

private:
    struct Flight {
        int count = 0;
        engine::Vector3 starPos;
        engine::Ref<engine::Object> endPos;
        engine::Action onEndAction;
        NumberAction onNumEndAction;
    };
    engine::Task<> Launch(Flight flight);
    void Creat(const Flight& flight, int number);
    std::vector<engine::Vector3> MakeWay(const Flight& flight) const;

    std::vector<Paths> path; ///< at least one
    engine::Ref<engine::Template> preformed; ///< a `FlyCoin`
    engine::Ref<engine::Object> preformedFather; ///< where coins are made
    float flyInterval = 0.1f, flyTime = 0.7f, scaleTime = 0.2f; ///< seconds
    engine::Curve moveAnimationCurve;
};

} // namespace vistoro
