#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class OverlayFont;

/// Pages of texts and buttons above the game, for what developers look up: one
/// tab for each. Like the options console it keeps touches and keys from the game.
class InfoPages {
public:
    struct Button {
        std::string text;
        std::function<void()> press;
    };
    struct Row {
        std::string title, text;
        std::vector<Button> buttons;
    };
    struct Page {
        std::string name;
        std::vector<Row> rows;
    };

    /// `closed` is called when the player closes them, not for `Hide`.
    static void Show(std::vector<Page> pages, std::string_view first = {}, std::function<void()> closed = {});
    static void Hide();
    static bool IsVisible();

    static void Build(OverlayFont& font, float unit);
};

} // namespace engine
