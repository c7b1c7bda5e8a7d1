#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace engine {

/// Which values of an enum are looked at for names. Specialise it for enums with
/// larger numbers.
template <class E> struct EnumRange {
    static constexpr int First = -2;
    static constexpr int Last = 100;
};

namespace detail {

/// "vistoro::GameType::Match" for a member, "(vistoro::GameType)7" for other numbers.
template <auto Value> constexpr std::string_view EnumText()
{
    const std::string_view text = __PRETTY_FUNCTION__;
    const auto start = text.find("Value = ") + 8;
    return text.substr(start, text.find_first_of(";]", start) - start);
}

template <class E, int... Offsets>
std::vector<std::pair<std::string, std::int64_t>> EnumMembers(std::integer_sequence<int, Offsets...>)
{
    std::vector<std::pair<std::string, std::int64_t>> members;
    const auto add = [&](std::string_view text, std::int64_t number) {
        if (!text.starts_with('(')) {
            members.emplace_back(text.substr(text.rfind(':') + 1), number);
        }
    };
    (add(EnumText<static_cast<E>(EnumRange<E>::First + Offsets)>(), EnumRange<E>::First + Offsets), ...);
    return members;
}

} // namespace detail

/// The members of an enum with their numbers, as the compiler knows them.
template <class E> const std::vector<std::pair<std::string, std::int64_t>>& EnumMembersOf()
{
    static const auto members =
        detail::EnumMembers<E>(std::make_integer_sequence<int, EnumRange<E>::Last - EnumRange<E>::First + 1>());
    return members;
}

/// The member's name; its number when it has none.
template <class E> std::string EnumName(E value)
{
    for (const auto& [name, number] : EnumMembersOf<E>()) {
        if (number == static_cast<std::int64_t>(value)) {
            return name;
        }
    }
    return std::to_string(static_cast<std::int64_t>(value));
}

} // namespace engine
