#pragma once

#include "engine/scene/Component.h"

namespace engine {
class CanvasGroup;
}

namespace vistoro {

/// The small map beside a Find-it picture: the quarter that the camera is in is lit. It
/// belongs to the zone hints, and is there only while they are on.
class AreaMiniMapItem : public engine::Component {
public:
    static void Describe(engine::Type<AreaMiniMapItem>& type);

    void OnStart() override;
    void OnUpdate() override;

private:
    std::vector<engine::Ref<engine::Object>> areaImageArray; // from quarter 1 on
};

/// Flashes the quarter that the camera has just moved into.
class AreaMapPanel : public engine::Component {
public:
    static void Describe(engine::Type<AreaMapPanel>& type);

    void OnStart() override;
    void OnUpdate() override;

private:
    std::vector<engine::Ref<engine::CanvasGroup>> areaImageArray; // from quarter 1 on
    int preIndex = 0; // the quarter last flashed, or none
};

} // namespace vistoro
