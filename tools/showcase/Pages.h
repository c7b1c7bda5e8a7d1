#pragma once

#include "engine/scene/Component.h"

#include <vector>

namespace engine {
class ScrollView;
class Toggle;
} // namespace engine

namespace showcase {

/// The sheet over the lower part of the picture: each tab shows its page on it. The
/// first tab has none; it sends the sheet down, and the whole picture is free.
class Pages : public engine::Component {
public:
    static void Describe(engine::Type<Pages>& type);

    /// Turns to the end of today's page, where the settings are.
    void ShowSettings();

    void OnStart() override;

private:
    void Show(std::size_t index);

    std::vector<engine::Ref<engine::Toggle>> tabs;
    std::vector<engine::Ref<engine::Object>> pages; ///< of the second tab, the third ...
    engine::Ref<engine::Object> sheet;
    engine::Ref<engine::ScrollView> settings;
    float sunkBy = 1300; ///< how far the sheet goes down, in canvas units
};

} // namespace showcase
