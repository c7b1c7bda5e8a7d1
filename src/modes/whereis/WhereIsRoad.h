#pragma once

#include <memory>

namespace vistoro {

class WhereIsAssetAndCard;

/// Opens a Where-is level. False while its files are not here or another level runs.
bool OpenWhereIs(const WhereIsAssetAndCard& level);

} // namespace vistoro
