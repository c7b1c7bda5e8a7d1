/*
 * Asks the engine on each call whether a network is available.
 */
#include "core/NetworkUtil.h"

#include "engine/net/Network.h"

namespace vistoro {

bool NetworkUtil::IsNetAvaliable()
{
    return engine::Network::IsAvailable();
}

} // namespace vistoro
