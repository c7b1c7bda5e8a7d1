#pragma once

#include "core/ILLanguage.h"

#include <array>
#include <string>
#include <utility>

namespace vistoro {

/// The game's one door to its texts: the language is chosen from the device's at every
/// start, and everyone translates here.
class ILUtil {
public:
    using LanguageCode = std::pair<ILLanguage, const char*>;
    static const std::array<LanguageCode, 76> LanguageCodeMap;

    static void InitGameLanguage();
    static void ChangeLanguage(ILLanguage language); ///< raises `EventChangeLanguage`, also for the same one
    static ILLanguage CurrentLanguage();
    /// Goes by the device's language code alone, for languages that `InitGameLanguage` can't tell.
    static void SetUnknownLanguage();

    static std::string Translate(const std::string& key); ///< ready for a label
    static bool CurrentIsRTLLanguage(); ///< read from right to left
};

} // namespace vistoro
