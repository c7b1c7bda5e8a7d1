#pragma once

#include "engine/input/Keys.h"

#include <string>

namespace engine {

/// Keys and text in the order in which they came, shared out once a frame: to the
/// component that takes text, or else to whoever asks `Keys`.
class TypedInput {
public:
    static void Press(const KeyPress& press);
    static void Text(std::string utf8);

    static void Settle(); ///< step 1 of a frame
    static void Deliver(); ///< step 3: to the focused text field
};

} // namespace engine
