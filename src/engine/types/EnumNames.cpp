#include "engine/types/EnumNames.h"

namespace engine::detail {

EnumMemberList ReadEnumMembers(std::string_view text, std::int64_t first)
{
    EnumMemberList members;
    text.remove_prefix(text.find("Values = ") + 10); // the bracket included
    for (std::int64_t number = first; !text.empty(); ++number) {
        const std::string_view value = text.substr(0, text.find_first_of(",}>"));
        if (!value.starts_with('(')) {
            members.emplace_back(value.substr(value.rfind(':') + 1), number);
        }
        const bool isLast = !text.substr(value.size()).starts_with(", ");
        text.remove_prefix(isLast ? text.size() : value.size() + 2);
    }
    return members;
}

std::string EnumNameIn(const EnumMemberList& members, std::int64_t number)
{
    for (const auto& [name, known] : members) {
        if (known == number) {
            return name;
        }
    }
    return std::to_string(number);
}

} // namespace engine::detail
