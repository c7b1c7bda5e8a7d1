#pragma once

#include "engine/types/OrderedMap.h"
#include "engine/types/Vector.h"

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

template <class T> class Type;

/// What the device is and how it answers. It starts with the truth about this
/// machine; the members of "device.json" in the persistent folder change it, and
/// so may any code: a phone with little memory is one line away.
struct DeviceFacts {
    std::string language, region; ///< "en", "US"
    std::string timeZone; ///< "Europe/Berlin"
    std::string brand, model, system;
    std::string appName, appVersion;
    int memory = 0; ///< megabytes
    std::optional<std::int64_t> freeDisk; ///< megabytes; none: measured at each question
    int platformVersion = 33;
    OrderedMap<std::string, std::string> systemProperties;
    bool isInEditor = false;

    Rect safeArea { 0, 0, 1, 1 }; ///< free of notches, in parts of the screen

    bool grantsPermissions = true;
    bool opensAddresses = true; ///< false: the device knows no program for them
    bool handsAddressesOver = true; ///< false: they are only remembered; so without a window
    std::string picturesFolder;

    static void Describe(Type<DeviceFacts>& type);
};

/// The machine the program runs on.
class Device {
public:
    static DeviceFacts& Facts();
    static std::int64_t FreeDisk(); ///< megabytes left for the persistent folder
    static std::string SystemProperty(std::string_view name); ///< empty when unknown
    static std::string EngineVersion(); ///< of SDL, which all else stands on: "2.26.5"
    /// Made at random on first use and kept. It opens the player's account, so it
    /// must never be logged or shown to others.
    static const std::string& Identifier();
};

} // namespace engine
