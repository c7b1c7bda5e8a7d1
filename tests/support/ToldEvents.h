#pragma once

#include "engine/json/Json.h"
#include "sdk/outside/LocalCloudBackend.h"

#include <string>

namespace vistoro::test {

/// What the cloud's analytics have heard: a line for each event and each property of the player, with its values
/// in their order. Texts stand in quotes, numbers don't.
inline std::string ToldEvents()
{
    std::string lines;
    for (const engine::Json& entry : Talvo::LocalCloudBackend::Instance().analytics.Entries()) {
        if (const engine::Json& property = entry["property"]; !property.IsNull()) {
            lines += "property " + property.ToText() + " " + entry["value"].Print() + "\n";
        } else if (const engine::Json& event = entry["event"]; !event.IsNull()) {
            lines += event.ToText();
            for (const auto& [name, value] : entry["data"].Fields()) {
                lines += "  " + name + " " + value.Print();
            }
            lines += "\n";
        }
    }
    return lines;
}

} // namespace vistoro::test
