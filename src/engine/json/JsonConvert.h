#pragma once

#include "engine/types/Type.h"

namespace engine {

/// Writes the described members of `object`.
Json WriteObject(const TypeInfo& type, const void* object, const JsonContext& context);
/// Fills the described members that `data` names; the others keep their values.
void ReadObject(const TypeInfo& type, void* object, const Json& data, const JsonContext& context);

/// Puts other targets in the place of references in all members that hold some.
void RedirectFields(const TypeInfo& type, void* object, const std::function<Tracked*(Tracked*)>& change);

/// A value of any described type as JSON text, and back. Reading starts from a
/// newly made value, so members that the text does not name keep what the
/// constructor gives them.
template <class T> std::string ToJson(const T& value, JsonFlavour flavour, bool indented = false)
{
    return ValueTypeOf<T>().Write(&value, { flavour, nullptr }).Print(indented);
}
template <class T> void FillFromJson(T& value, std::string_view text, JsonFlavour flavour)
{
    ValueTypeOf<T>().Read(&value, Json::Parse(text), { flavour, nullptr });
}
template <class T> T FromJson(std::string_view text, JsonFlavour flavour)
{
    T value {};
    FillFromJson(value, text, flavour);
    return value;
}

} // namespace engine
