#pragma once

#include "engine/json/Json.h"
#include "engine/types/Callback.h"
#include "engine/types/TypeInfo.h"

#include <memory>
#include <string>
#include <string_view>

namespace engine {

/// The developers' panel above the game: the options of registered objects as
/// switches, fields and buttons, and the latest lines of the log. While it is
/// open the game gets no touches and keys.
///
/// An options object is any described class. Its members and operations become
/// options, with the category, label, order and limits that the description gives.
class OptionsConsole {
public:
    /// Before this the panel does not open. `entryCode` are the digits it asks for
    /// each time; without any it opens only in a program without a window.
    static void Initialise(std::string entryCode);

    template <class T> static void Register(std::shared_ptr<T> options) { Add(options, TypeOf<T>()); }

    /// Where it was left. `entered` runs when the code was right, and never for who gives up.
    static void Show(Action entered = {});
    static void ShowOptions();
    static void Hide();
    static bool IsVisible();
    static Event<bool>& VisibilityChanged();

    /// The panel reads its values when it opens, and after each change in it. This one has changed by itself.
    static void Announce(std::string_view name);

    /// Sets an option, or runs an operation, by its name: for tests and scripts.
    /// `KeyNotFound` for unknown names, `FormatFailure` for values that do not fit.
    static void Call(std::string_view name, const Json& value = {});
    static Json Read(std::string_view name);

private:
    static void Add(std::shared_ptr<void> options, const TypeInfo& type);
};

} // namespace engine
