#pragma once

#include <string>
#include <vector>

namespace vistoro {

class MainConfige;

/// Drops the maps that aren't to be seen yet: of those that open within the week only
/// the first one stays. Maps that the level list doesn't know stay only on demand.
void KeepShownMaps(std::vector<std::string>& maps, const MainConfige& config, bool keepsUnknown);

} // namespace vistoro
