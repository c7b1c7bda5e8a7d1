#pragma once

#include "engine/scene/Component.h"

namespace vistoro {

class MapLevelBase;

/// Two buttons on every level's screen: one finds the next thing, the other passes the level.
/// Only for developers who have asked for them.
class OneClickButtons : public engine::Component {
public:
    static void Describe(engine::Type<OneClickButtons>& type);

    void FindNext();
    void PassLevel();

    void OnCreate() override;
    void OnEnable() override { Refresh(); }

private:
    void Refresh();
    static MapLevelBase& Level();

    engine::Ref<engine::Object> buttons;
};

} // namespace vistoro
