#pragma once

#include "engine/app/Log.h"
#include "engine/json/JsonConvert.h"

#include <optional>
#include <string>
#include <string_view>

namespace vistoro {

/// Objects as JSON text and back. Records and player data use the first pair,
/// `LocalData` and the remote configuration the second, whose texts stand on one
/// line and hold no maps. Include this in sources only.
class SerializeTools {
public:
    template <class T> static std::string JsonObjToString(const T& object, bool isIndented = true)
    {
        return engine::ToJson(object, engine::JsonFlavour::Record, isIndented);
    }
    /// `NullReference` for a text that holds nothing, `FormatFailure` for a damaged one.
    template <class T> static T JsonStringToObj(std::string_view text)
    {
        return Read<T>(text, engine::JsonFlavour::Record, "JsonConvert DeserializeObject is null");
    }

    template <class T> static std::string EngineJsonObjToString(const T& object)
    {
        return engine::ToJson(object, engine::JsonFlavour::Compact);
    }
    template <class T> static T EngineJsonStringToObj(std::string_view text)
    {
        return Read<T>(text, engine::JsonFlavour::Compact, "EngineJsonStringToObj is null");
    }

private:
    template <class T> static T Read(std::string_view text, engine::JsonFlavour flavour, const std::string& isNull)
    {
        T object {};
        engine::ValueTypeOf<T>().Read(&object, ParseObject(text, isNull), { flavour, nullptr });
        return object;
    }
    static engine::Json ParseObject(std::string_view text, const std::string& isNull);
};

/// For texts of unknown origin: whatever is wrong with them, the answer is none.
class JsonParser {
public:
    template <class T> static std::optional<T> ToObject(std::string_view text)
    {
        if (!IsPlausible(text)) {
            return {};
        }
        try {
            return engine::FromJson<T>(text, engine::JsonFlavour::Record);
        } catch (...) {
            engine::Log::Exception(std::current_exception());
            return {};
        }
    }

private:
    static bool IsPlausible(std::string_view text); ///< in braces or brackets, white space aside
};

} // namespace vistoro
