#include "data/BonusItem.h"

#include "engine/types/EnumNames.h"
#include "engine/types/Type.h"

#include <charconv>

namespace vistoro {

namespace {

/// False, and the number stays, for anything else.
bool ReadNumber(std::string_view text, int& number)
{
    return std::from_chars(text.data(), text.data() + text.size(), number).ec == std::errc();
}

} // namespace

BonusItem::BonusItem(const std::string& text)
{
    const std::string_view name = std::string_view(text).substr(0, text.find(','));
    if (name.size() < text.size()) {
        ReadNumber(std::string_view(text).substr(name.size() + 1), num);
    }
    int number = 0;
    ReadNumber(name, number);
    for (const auto& [member, value] : engine::EnumMembersOf<PropsType>()) {
        if (member == name) {
            number = static_cast<int>(value);
        }
    }
    id = static_cast<PropsType>(number);
}

void BonusItem::Describe(engine::Type<BonusItem>& type)
{
    type.Field("id", &BonusItem::id);
    type.Field("num", &BonusItem::num);
}

} // namespace vistoro
