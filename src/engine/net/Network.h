#pragma once

#include <optional>

namespace engine {

enum class Reachability { None, Carrier, Local };

/// The device's connection to any network, from its own state alone: nothing is
/// sent to find out.
class Network {
public:
    /// Every interface that is up counts as a local network; the loopback only after `CountLoopback`.
    static Reachability GetReachability();
    static bool IsAvailable() { return GetReachability() != Reachability::None; }
    /// The services that this program talks to run on this machine: it needs no other network.
    static void CountLoopback();
    /// For tests and play scripts; none: the device's state again.
    static void SetReachability(std::optional<Reachability> value);
};

} // namespace engine
