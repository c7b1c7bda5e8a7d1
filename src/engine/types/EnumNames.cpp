#include "engine/types/EnumNames.h"

#include <algorithm>

namespace engine::detail {

EnumMemberList ReadEnumMembers(std::string_view text, std::int64_t first)
{
    EnumMemberList members;
    text.remove_prefix(text.find("Values = ") + 10); // the bracket included
    text = text.substr(0, std::min(text.find("};"), text.find("}]"))); // names may hold "{anonymous}::"
    for (std::int64_t number = first; !text.empty(); ++number) {
        const std::string_view value = text.substr(0, text.find(", "));
        if (!value.starts_with('(')) {
            members.emplace_back(value.substr(value.rfind(':') + 1), number);
        }
        text.remove_prefix(std::min(text.size(), value.size() + 2));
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
