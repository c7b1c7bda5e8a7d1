#include "engine/text/Money.h"

#include "engine/text/Letters.h"
#include "engine/types/Format.h"

#include <unicode/numfmt.h>
#include <unicode/uchar.h>
#include <unicode/ucurr.h>

#include <algorithm>
#include <map>
#include <memory>
#include <utility>

namespace engine {

namespace {

/// Most currencies begin with the letters of their country. Those that many countries share are written as in one.
std::string HomeOf(const std::string& currency)
{
    static const std::map<std::string, std::string> shared { { "EUR", "DE" }, { "XAF", "CM" }, { "XOF", "SN" } };
    const auto home = shared.find(currency);
    return home == shared.end() ? currency.substr(0, 2) : home->second;
}

bool IsDigit(char32_t letter)
{
    return u_isdigit(static_cast<UChar32>(letter)) != 0;
}

/// From the first digit to the last, with all that stands between.
std::pair<std::size_t, std::size_t> NumberIn(const std::u32string& text)
{
    const auto first = std::find_if(text.begin(), text.end(), &IsDigit);
    const auto last = std::find_if(text.rbegin(), text.rend(), &IsDigit).base();
    return { first - text.begin(), first == text.end() ? text.size() : last - text.begin() };
}

} // namespace

std::string Money::CurrencyOf(const std::string& region)
{
    char16_t code[4] = {};
    UErrorCode error = U_ZERO_ERROR;
    ucurr_forLocale(("und_" + region).c_str(), code, 4, &error);
    return U_SUCCESS(error) ? std::string(code, code + 3) : std::string();
}

std::optional<std::string> Money::Write(double amount, const std::string& currency)
{
    const std::string region = HomeOf(currency);
    if (currency.empty() || CurrencyOf(region) != currency) {
        return {};
    }
    UErrorCode error = U_ZERO_ERROR;
    icu::Locale home = icu::Locale("und", region.c_str());
    home.addLikelySubtags(error);
    home.setKeywordValue("numbers", "latn", error);
    const std::unique_ptr<icu::NumberFormat> format(icu::NumberFormat::createCurrencyInstance(home, error));
    if (U_FAILURE(error)) {
        return {};
    }
    icu::UnicodeString written;
    std::string text;
    format->setRoundingMode(icu::NumberFormat::kRoundHalfUp);
    format->format(amount, written).toUTF8String(text);
    return text;
}

std::string Money::WriteNumber(double amount, const std::string& currency, const std::string& language)
{
    UErrorCode error = U_ZERO_ERROR;
    icu::Locale locale(language.c_str());
    locale.setKeywordValue("numbers", "latn", error);
    const std::unique_ptr<icu::NumberFormat> format(icu::NumberFormat::createInstance(locale, error));
    icu::UnicodeString code = icu::UnicodeString::fromUTF8(currency);
    const int cents = ucurr_getDefaultFractionDigits(code.length() == 3 ? code.getTerminatedBuffer() : u"USD", &error);
    if (U_FAILURE(error)) {
        return Format("{}", amount);
    }
    icu::UnicodeString written;
    std::string text;
    format->setGroupingUsed(false);
    format->setMaximumFractionDigits(cents);
    format->format(amount, written).toUTF8String(text);
    return text;
}

std::string Money::ReplaceNumber(const std::string& text, const std::string& other)
{
    const std::u32string letters = ToLetters(text), others = ToLetters(other);
    const auto [first, last] = NumberIn(letters);
    const auto [otherFirst, otherLast] = NumberIn(others);
    return first == letters.size() ? other
                                   : FromLetters(letters.substr(0, first)
                                       + others.substr(otherFirst, otherLast - otherFirst) + letters.substr(last));
}

} // namespace engine
