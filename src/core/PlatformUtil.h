#pragma once

#include <string>

namespace vistoro {

/// Facts about the build that content and services ask for.
class PlatformUtil {
public:
    /// The platform whose content and settings the game uses, whatever it runs on.
    static const char* GetPlatformName() { return "Android"; }
    static bool IsEnableLog() { return true; }
    static bool IsDebug() { return false; }
    /// The full path of a file that ships with the game.
    static std::string GetSteamingAssetsPath(const std::string& subPath);
};

} // namespace vistoro
