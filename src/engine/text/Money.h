#pragma once

#include <optional>
#include <string>

namespace engine {

/// Sums of money as people write them where their currency is at home.
class Money {
public:
    /// "8,32 €"; none for a currency that no country uses. The code is the ISO one.
    static std::optional<std::string> Write(double amount, const std::string& currency);
    /// The bare number as a language writes it, without cents where the currency has none:
    /// "8,32" in German, "48077" for dong.
    static std::string WriteNumber(double amount, const std::string& currency, const std::string& language);
    /// The currency of a country by its two letters; empty when unknown.
    static std::string CurrencyOf(const std::string& region);
    /// The first text with the number of the second in place of its own: sign and order stay.
    static std::string ReplaceNumber(const std::string& text, const std::string& other);
};

} // namespace engine
