#pragma once

namespace vistoro {

/// Tells analytics who plays: what the player owns and how far they are. Once in each start; from then on
/// each number is told by its owner when it changes.
void TellOfPlayer();

} // namespace vistoro
