#pragma once

#include "engine/scene/Component.h"

namespace vistoro {

/// A ring that breathes around one thing in the picture and stays with it when it moves.
class ShowItemEffect_Circle : public engine::Component {
public:
    static void Describe(engine::Type<ShowItemEffect_Circle>& type);

    static constexpr const char* AssetName = "ShowItemEffect_Circle";

    /// The thing that it rings already changes nothing: the ring breathes on.
    void ShowCircle(const engine::Ref<engine::Object>& item);
    void ResetPos(); ///< hides it
    bool IsShowing() const { return isShowing; }

    /// The middle of all that is painted of a thing.
    static engine::Vector3 GetCenterPoint(const engine::Object& item);

private:
    void ThisUpdate();

    engine::Vector3 narrow { 0.7f, 0.7f, 1 };
    int UpdateFrequency = 3; ///< frames that it rests between two looks at the thing
    engine::Ref<engine::Object> followed;
    int updateCount = 0;
    bool isShowing = false;
};

} // namespace vistoro
