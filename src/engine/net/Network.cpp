#include "engine/net/Network.h"

#include "engine/app/App.h"
#include "engine/app/Clock.h"

#include <ifaddrs.h>
#include <net/if.h>
#include <sys/socket.h>

namespace engine {

namespace {

struct NetworkState {
    std::optional<Reachability> set;
    bool countsLoopback = false;
    Reachability found = Reachability::None;
    double foundAt = -1; // unscaled time
};

Reachability LookAtInterfaces(bool countsLoopback)
{
    ifaddrs* all = nullptr;
    if (getifaddrs(&all) != 0) {
        return Reachability::None;
    }
    Reachability found = Reachability::None;
    for (const ifaddrs* one = all; one != nullptr; one = one->ifa_next) {
        const bool hasAddress =
            one->ifa_addr != nullptr && (one->ifa_addr->sa_family == AF_INET || one->ifa_addr->sa_family == AF_INET6);
        if (hasAddress && (one->ifa_flags & IFF_UP) != 0 && (countsLoopback || (one->ifa_flags & IFF_LOOPBACK) == 0)) {
            found = Reachability::Local;
        }
    }
    freeifaddrs(all);
    return found;
}

} // namespace

Reachability Network::GetReachability()
{
    NetworkState& state = PerRun<NetworkState>();
    if (state.set) {
        return *state.set;
    }
    // Several places ask in every frame.
    constexpr double SecondsBetweenLooks = 0.5;
    if (state.foundAt < 0 || Clock::UnscaledTime() - state.foundAt >= SecondsBetweenLooks) {
        state.found = LookAtInterfaces(state.countsLoopback);
        state.foundAt = Clock::UnscaledTime();
    }
    return state.found;
}

void Network::CountLoopback()
{
    NetworkState& state = PerRun<NetworkState>();
    state.countsLoopback = true;
    state.foundAt = -1;
}

void Network::SetReachability(std::optional<Reachability> value)
{
    PerRun<NetworkState>().set = value;
}

} // namespace engine
