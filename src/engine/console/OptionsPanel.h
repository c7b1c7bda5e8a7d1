#pragma once

namespace engine {

class OverlayFont;

/// Shows the options console.
class OptionsPanel {
public:
    static void Build(OverlayFont& font, float unit);
};

} // namespace engine
