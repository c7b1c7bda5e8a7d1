#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

namespace Talvo {

/// What outside services take and give.
using Value = std::variant<bool, std::int64_t, double, std::string>;
/// The parameters of an event, in their order.
using EventData = std::vector<std::pair<std::string, Value>>;
/// Values of the remote configuration by key.
using RemoteData = std::map<std::string, Value, std::less<>>;

/// With `extra` behind, which replaces those of the same name.
EventData Merge(EventData data, const EventData& extra);

std::string ToText(const Value& value); ///< "true", "30", "0.5"
/// As generous as remote services are: the text "30" serves as a number, "1" as true.
double ToNumber(const Value& value, double unreadable);
std::int64_t ToInteger(const Value& value, std::int64_t unreadable);
bool ToBool(const Value& value, bool unreadable);

} // namespace Talvo
