#pragma once

#include "engine/types/Failure.h"

#include <fmt/format.h>

#include <string>
#include <string_view>

namespace engine {

/// A format with "{}" or "{0}" places that the compiler checks against the arguments.
template <class... A> using FormatText = fmt::format_string<A...>;

template <class... A> std::string Format(FormatText<A...> format, A&&... arguments)
{
    return fmt::format(format, std::forward<A>(arguments)...);
}

/// For formats that only the running game knows, such as translated texts.
template <class... A> std::string FormatLoaded(std::string_view format, const A&... arguments)
{
    try {
        return fmt::vformat(format, fmt::make_format_args(arguments...));
    } catch (const fmt::format_error& error) {
        throw FormatFailure("'" + std::string(format) + "': " + error.what());
    }
}

} // namespace engine
