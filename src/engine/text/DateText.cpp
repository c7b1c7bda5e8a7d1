#include "engine/text/DateText.h"

#include "engine/text/ReadingOrder.h"
#include "engine/text/Texts.h"

#include <unicode/datefmt.h>
#include <unicode/timezone.h>

#include <memory>

namespace engine {

std::string DateText(const DateTime& day)
{
    UErrorCode error = U_ZERO_ERROR;
    icu::Locale language(Texts::Language().c_str());
    language.setKeywordValue("numbers", "latn", error); // as all other numbers of the game
    const std::unique_ptr<icu::DateFormat> format(
        icu::DateFormat::createDateInstance(icu::DateFormat::kMedium, language));
    if (U_FAILURE(error) || !format) {
        return day.Format("yyyy-MM-dd");
    }
    format->setTimeZone(*icu::TimeZone::getGMT()); // the reading of the clock, as it stands
    icu::UnicodeString written;
    std::string text;
    format->format(day.SecondsSinceEpoch() * U_MILLIS_PER_SECOND, written).toUTF8String(text);
    return Texts::IsRightToLeft() ? ToDrawingOrder(text) : text;
}

} // namespace engine
