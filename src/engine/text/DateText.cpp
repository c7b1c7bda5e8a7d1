#include "engine/text/DateText.h"

#include "engine/text/ReadingOrder.h"
#include "engine/text/Texts.h"

#include <unicode/datefmt.h>
#include <unicode/measfmt.h>
#include <unicode/measunit.h>
#include <unicode/measure.h>
#include <unicode/timezone.h>

#include <algorithm>
#include <memory>
#include <string_view>
#include <vector>

namespace engine {

namespace {

icu::Locale TextLanguage(UErrorCode& error)
{
    icu::Locale language(Texts::Language().c_str());
    language.setKeywordValue("numbers", "latn", error); // as all other numbers of the game
    return language;
}

std::string ForLabel(const icu::UnicodeString& written)
{
    std::string text;
    written.toUTF8String(text);
    return Texts::IsRightToLeft() ? ToDrawingOrder(text) : text;
}

} // namespace

std::string DateText(const DateTime& day)
{
    UErrorCode error = U_ZERO_ERROR;
    const icu::Locale language = TextLanguage(error);
    const std::unique_ptr<icu::DateFormat> format(
        icu::DateFormat::createDateInstance(icu::DateFormat::kMedium, language));
    if (U_FAILURE(error) || !format) {
        return day.Format("yyyy-MM-dd");
    }
    format->setTimeZone(*icu::TimeZone::getGMT()); // the reading of the clock, as it stands
    icu::UnicodeString written;
    return ForLabel(format->format(day.SecondsSinceEpoch() * U_MILLIS_PER_SECOND, written));
}

std::string DurationText(std::int64_t days, int hours, std::optional<int> minutes)
{
    UErrorCode error = U_ZERO_ERROR;
    // These languages lose a number or mix two ways of writing when they are narrow; Japanese is in English then.
    constexpr std::string_view NeedWords[] = { "he", "ja", "tr", "uk" };
    const bool needsWords = std::ranges::find(NeedWords, Texts::Language()) != std::end(NeedWords);
    const UMeasureFormatWidth width = needsWords ? UMEASFMT_WIDTH_SHORT : UMEASFMT_WIDTH_NARROW;
    const icu::MeasureFormat format(TextLanguage(error), width, error);
    std::vector<icu::Measure> parts;
    parts.emplace_back(icu::Formattable(days), icu::MeasureUnit::createDay(error), error);
    parts.emplace_back(icu::Formattable(hours), icu::MeasureUnit::createHour(error), error);
    if (minutes) {
        parts.emplace_back(icu::Formattable(*minutes), icu::MeasureUnit::createMinute(error), error);
    }
    icu::UnicodeString written;
    icu::FieldPosition anywhere;
    format.formatMeasures(parts.data(), static_cast<int>(parts.size()), written, anywhere, error);
    return U_FAILURE(error) ? std::to_string(days) : ForLabel(written);
}

} // namespace engine
