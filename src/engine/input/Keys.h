#pragma once

namespace engine {

enum class Key { None, Back, Enter, Backspace, Delete, Left, Right, Up, Down, Home, End, Tab, Space, A, C, T, V, X, Z };

struct KeyPress {
    Key key = Key::None;
    bool shift = false;
    bool control = false;
    bool isRepeat = false; ///< the key is being held
};

/// Keys, as far as a game for the finger needs them. Escape is the back key.
class Keys {
public:
    static bool WentDown(Key key); ///< in this frame, and not into a text field

    static void ScriptPress(KeyPress press); ///< takes effect in the next frame
    static void ScriptPress(Key key) { ScriptPress(KeyPress { key }); }
};

} // namespace engine
