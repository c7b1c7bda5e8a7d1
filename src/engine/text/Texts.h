#pragma once

#include "engine/types/Callback.h"

#include <string>
#include <string_view>

namespace engine {

/// The game's texts by key, in the language that is set. They come from the
/// shipped assets "texts/<code>", flat lists of keys and texts.
class Texts {
public:
    static const std::string& Language(); ///< "en" until it is set
    /// A code such as "en", "zh-CN" or "ar". Without texts of its own a language is English, so that
    /// dates and rows go with what is read. Listeners hear of every call.
    static void SetLanguage(std::string code);
    static Event<>& LanguageChanged();

    /// Ready for a label: texts that run from right to left come in drawing order.
    /// What the language lacks is English; an unknown key is its own text, with one warning.
    static std::string Get(std::string_view key);
    static bool IsRightToLeft();
};

} // namespace engine
