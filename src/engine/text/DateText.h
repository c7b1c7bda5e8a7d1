#pragma once

#include "engine/types/DateTime.h"

#include <string>

namespace engine {

/// The day as people write it in the language of the texts, ready for a label.
std::string DateText(const DateTime& day);

} // namespace engine
