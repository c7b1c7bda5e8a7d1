#pragma once

#include <string>

namespace engine {

/// A program that crashes can't do much any more, but it can leave a note for the next start: what
/// ended it, and the calls that led there. It still dies the way it would have.
class LastWords {
public:
    static void Watch(const std::string& path); ///< from here on; the folder must be there
    /// An overflowing stack has no room for last words: gives this thread some elsewhere. `Watch` does so by itself.
    static void MakeRoom();
    /// The note of an earlier program, which is gone then. Empty: none has crashed.
    static std::string Take(const std::string& path);
};

} // namespace engine
