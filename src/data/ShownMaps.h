#pragma once

#include <string>
#include <vector>

namespace vistoro {

class MainConfige;
struct LevelData;

/// Whether it can be played from now on. Who has bought it keeps it when it's put off.
bool IsReleased(const LevelData& map);

/// Drops the maps that aren't to be seen yet: of those that open within the week only
/// the first one stays. Maps that the level list doesn't know stay only on demand.
void KeepShownMaps(std::vector<std::string>& maps, const MainConfige& config, bool keepsUnknown);

} // namespace vistoro
