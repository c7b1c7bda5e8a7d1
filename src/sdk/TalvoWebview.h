#pragma once

#include <string>

namespace Talvo {

class TalvoWebview {
public:
    /// Shows a web page over the game: with navigation and a button to leave, only
    /// once it has loaded, and fading in.
    static void OpenPage(
        const std::string& url, bool showToolbar = true, bool showAfterLoaded = true, bool fadeIn = true);
};

} // namespace Talvo
