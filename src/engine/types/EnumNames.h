#pragma once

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

using EnumMemberList = std::vector<std::pair<std::string, std::int64_t>>;

/// Takes the names out of "... Values = {vistoro::GameType::Match, (vistoro::GameType)7, ...}";
/// numbers without a name are left out.
EnumMemberList ReadEnumMembers(std::string_view text, std::int64_t first);
std::string EnumNameIn(const EnumMemberList& members, std::int64_t number);

// The compiler spells all values at once: a function for each of them would fill
// every source that describes an enum.
template <class E, E... Values> constexpr std::string_view EnumText()
{
    return __PRETTY_FUNCTION__;
}

template <class E, int... Offsets> EnumMemberList EnumMembers(std::integer_sequence<int, Offsets...>)
{
    return ReadEnumMembers(EnumText<E, static_cast<E>(EnumRange<E>::First + Offsets)...>(), EnumRange<E>::First);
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
    return detail::EnumNameIn(EnumMembersOf<E>(), static_cast<std::int64_t>(value));
}

} // namespace engine
