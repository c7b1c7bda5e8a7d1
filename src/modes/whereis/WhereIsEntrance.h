#pragma once

#include "modes/LevelEntrance.h"

namespace vistoro {

class WhereIsAssetAndCard;

/// The way into a Where-is level. The cards that it may win come with its files.
std::shared_ptr<LevelEntrance> WhereIsEntrance(const std::shared_ptr<WhereIsAssetAndCard>& level);

} // namespace vistoro
