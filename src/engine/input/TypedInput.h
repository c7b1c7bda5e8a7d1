#pragma once

#include "engine/input/Keys.h"

#include <string>
#include <variant>
#include <vector>

namespace engine {

/// Keys and text in the order in which they came, shared out once a frame: to the
/// component that takes text, or else to whoever asks `Keys`.
class TypedInput {
public:
    static void Press(const KeyPress& press);
    static void Text(std::string utf8);

    /// Everything typed since the last frame; neither a text field nor the game gets it.
    static std::vector<std::variant<KeyPress, std::string>> Take();
    static void Settle(); ///< step 1 of a frame
    static void Deliver(); ///< step 3: to the focused text field
};

} // namespace engine
