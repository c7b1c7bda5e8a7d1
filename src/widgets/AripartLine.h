#pragma once

#include "engine/scene/Component.h"

#include <deque>
#include <vector>

namespace vistoro {

/// Traffic in a picture: ducks, carts or fish that set out one after another and follow
/// the same marks, turning at each corner. The thing that is copied stands at the first mark.
class AripartLine : public engine::Component {
public:
    static void Describe(engine::Type<AripartLine>& type);

    /// Degrees from one direction to the other, to the left positive.
    static float GetIncludedAngle(engine::Vector2 a, engine::Vector2 b);

    void OnStart() override;
    void OnUpdate() override;

private:
    /// One that is under way.
    struct Aripart {
        struct Turn {
            float heading = 0; // to turn to, in degrees
            bool isLeft = false;
        };
        engine::Ref<engine::Object> taget;
        std::size_t next = 0; // the mark it goes to, counted in `way`
        std::deque<Turn> turns;
    };
    engine::Task<> Spawn();
    void Move(Aripart& traveller) const;
    void Turn(Aripart& traveller) const;
    void Reach(Aripart& traveller) const;

    engine::Ref<engine::Object> taget; // what is copied
    std::vector<engine::Ref<engine::Object>> points; // the marks
    float speed = 1; // world units per second
    float anglesSpeed = 90; // degrees per second
    float minTime = 1, maxTime = 3; // seconds between two

    std::vector<engine::Vector3> way; // all marks but the first
    std::vector<float> corners; // the turn at each mark of the way but the last, in degrees
    std::vector<Aripart> travellers;
};

} // namespace vistoro
