#pragma once

#include "engine/types/Callback.h"

#include <string>

namespace engine {

// What only a phone has. On a desktop each leaves a line in the log.

enum class Haptic { Selection, Success, Warning, Failure, LightImpact, MediumImpact, HeavyImpact };

class Haptics {
public:
    static void Pulse(Haptic kind);
};

enum class Permission { Notifications, Gallery };

class Permissions {
public:
    static bool IsGranted(Permission permission);
    /// The notice comes in a later frame.
    static void Request(Permission permission, Callback<void(bool isGranted)> notice);
};

/// The store's own dialog that asks for a rating.
class StoreReview {
public:
    static void Ask();
};

class Clipboard {
public:
    static void Set(std::string text);
    static std::string Get();
};

} // namespace engine
