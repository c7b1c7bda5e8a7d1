#pragma once

#include "engine/input/Keys.h"
#include "engine/scene/Component.h"

#include <string>
#include <string_view>

namespace engine {

/// A component that takes what the player types.
class TextReceiver {
public:
    virtual ~TextReceiver() = default;
    virtual void OnText(std::string_view utf8) = 0;
    /// Keys that edit: arrows, backspace, enter, copy and paste.
    virtual void OnEditKey(const KeyPress& press) = 0;
    /// The player has turned to something else, or code has ended it.
    virtual void OnTextEntryEnd() { }
};

/// Which component gets the typed text: at most one at a time. The back key and a
/// touch anywhere else end it.
class TextEntry {
public:
    /// `receiver` must be a `TextReceiver`.
    static void Begin(const Ref<Component>& receiver);
    static void End();
    static Ref<Component> Receiver();

    static void ScriptType(std::string text); ///< takes effect in the next frame
};

} // namespace engine
