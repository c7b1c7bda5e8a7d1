#include "sdk/Values.h"

#include "engine/json/Json.h"
#include "engine/types/Failure.h"

#include <algorithm>

namespace Talvo {

namespace {

engine::Json ToJson(const Value& value)
{
    return std::visit([](const auto& held) { return engine::Json(held); }, value);
}

template <class T, class Convert> T ConvertOr(const Value& value, T unreadable, const Convert& convert)
{
    try {
        return convert(ToJson(value));
    } catch (const engine::FormatFailure&) {
        return unreadable;
    }
}

} // namespace

EventData Merge(EventData data, const EventData& extra)
{
    for (const auto& [name, value] : extra) {
        const auto known = std::ranges::find(data, name, &EventData::value_type::first);
        if (known != data.end()) {
            known->second = value;
        } else {
            data.emplace_back(name, value);
        }
    }
    return data;
}

std::string ToText(const Value& value)
{
    const auto* text = std::get_if<std::string>(&value);
    return text != nullptr ? *text : ToJson(value).Print();
}

double ToNumber(const Value& value, double unreadable)
{
    return ConvertOr(value, unreadable, [](const engine::Json& json) { return json.ToNumber(); });
}

std::int64_t ToInteger(const Value& value, std::int64_t unreadable)
{
    return ConvertOr(value, unreadable, [](const engine::Json& json) { return json.ToInteger(); });
}

bool ToBool(const Value& value, bool unreadable)
{
    return ConvertOr(value, unreadable, [](const engine::Json& json) { return json.ToBool(); });
}

} // namespace Talvo
