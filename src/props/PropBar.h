#pragma once

#include "engine/scene/Component.h"
#include "level/LevelEvents.h"

#include <map>
#include <vector>

namespace vistoro {

/// The props of a level's screen, in a row from its right edge. They come one after the
/// other, as the player learns them, and keep their order: a new one may push others on.
class PropBar : public engine::Component {
public:
    static void Describe(engine::Type<PropBar>& type);

    static engine::Ref<PropBar> GetRadarProp(); ///< the bar of the running level, or none
    /// The middle of the prop's place, also before it is there.
    engine::Vector3 GetWorldSpacePosition(PropType propType) const;
    engine::Ref<engine::Object> Button(PropType propType) const; ///< none while the prop isn't in the bar
    void HideProp(PropType propType, bool isHide); ///< its place stays

    void OnCreate() override;

private:
    void OnShowProp(const PropBarShowPropTypeEvent& event);
    float PlaceOf(std::size_t slot) const; ///< from the bar's right edge, canvas units
    std::size_t SlotOf(PropType propType) const;

    engine::Ref<engine::Object> compassProp, newRadarProp, magnifiersProp;
    float rightSpace = 60, space = 5; // canvas units

    std::map<PropType, engine::Ref<engine::Object>> allProp;
    std::vector<PropType> propTypeList; // in the bar, from the right
};

} // namespace vistoro
