#pragma once

#include "engine/types/Callback.h"

#include <string>
#include <vector>

namespace engine {

/// Opens web pages and mails in the user's own programs. Only http, https, mailto
/// and links that the game has allowed by their full text are handed over.
class Browser {
public:
    /// False when the address is not allowed or nothing can open it.
    static bool Open(const std::string& address);
    /// A page that a phone would show inside the game. The notice comes in a later
    /// frame and tells whether it was shown.
    static void ShowPage(const std::string& address, Callback<void(bool isShown)> notice = {});
    /// Allows one more link, such as one into another app.
    static void Allow(std::string address);

    static const std::vector<std::string>& Opened(); ///< in this run, for tests
};

} // namespace engine
