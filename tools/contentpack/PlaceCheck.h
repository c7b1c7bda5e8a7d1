#pragma once

#include "contentpack/PlaceSources.h"

namespace contentpack {

/// What the files of a level need from place.json. A `FormatFailure` names all mistakes with file and line.
void CheckSettings(const PlaceSources& sources);

} // namespace contentpack
