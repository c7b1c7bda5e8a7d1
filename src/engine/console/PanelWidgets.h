#pragma once

#include "engine/console/OverlayFont.h"

#include <imgui.h>

#include <span>

namespace engine {

/// The rows that the developers' panels are made of, in the size of a finger.
/// Lives for one frame; lengths are in units of a screen 1080 wide.
class PanelWidgets {
public:
    PanelWidgets(OverlayFont& font, float unit);
    ~PanelWidgets();
    PanelWidgets(const PanelWidgets&) = delete;
    PanelWidgets& operator=(const PanelWidgets&) = delete;

    /// Covers the whole screen. False when the player closes the panel.
    bool Begin(std::string_view title);
    void End();

    /// The tab that is chosen now.
    int Tabs(std::span<const std::string> names, int chosen);
    void BeginList(const char* name); ///< follows the finger
    void EndList();

    /// A group of rows that opens and closes at a tap.
    bool Section(const std::string& name, bool isOpenAtFirst);
    /// With small buttons beside it; the index of the pressed one, or -1.
    int Text(const std::string& label, const std::string& value, std::span<const std::string> buttons = {});
    void Line(const std::string& text, ImU32 color); ///< of a log
    /// The others are true when the player has changed the value, or pressed.
    bool Switch(const std::string& label, bool& value);
    /// `steps` becomes -1 or 1 when the button below or above the number was pressed.
    bool Number(const std::string& label, std::string& value, int& steps);
    bool TextField(const std::string& label, std::string& value);
    bool Choice(
        const std::string& label, std::span<const std::pair<std::string, std::int64_t>> members, std::int64_t& value);
    bool Button(const std::string& label);
    /// A keypad. True with the digits entered so far when one is added.
    bool Keypad(const std::string& prompt, std::string& digits, std::size_t length);

private:
    struct Row {
        ImVec2 start;
        float width = 0, height = 0;
    };
    float Units(float count) const { return count * unit; }
    const char* Shown(const std::string& text); ///< makes sure that its letters are there
    /// Draws the row's card and label; the control follows at its right, this wide.
    Row BeginRow(const std::string& label, float controlWidth);
    void EndRow(const Row& row);
    bool Field(std::string& value, float width, int flags);
    void ScrollByFinger();

    OverlayFont& font;
    float unit;
};

} // namespace engine
