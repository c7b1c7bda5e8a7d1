#pragma once

#include <string>

namespace engine {
template <class T> class Type;
}

namespace vistoro {

/// The level lists that were fetched last, whole, each with its generation. Lies among the
/// records, but isn't kept in memory like them: `AllConfigManager` reads and writes it on a worker.
struct AllConfigData {
    static void Describe(engine::Type<AllConfigData>& type);
    /// What is stored there; empty lists when there is nothing. Raises what is wrong with it.
    static AllConfigData Read(const std::string& path);

    std::string normalData, normalGeneration;
    std::string premiumData, premiumGeneration;
    std::string eventsData, eventsGeneration;
    std::string challengeData, challengeGeneration;
    std::string whereIsData, whereIsGeneration;
};

} // namespace vistoro
