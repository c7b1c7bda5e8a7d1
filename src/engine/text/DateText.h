#pragma once

#include "engine/types/DateTime.h"

#include <cstdint>
#include <optional>
#include <string>

namespace engine {

/// The day as people write it in the language of the texts, ready for a label.
std::string DateText(const DateTime& day);

/// A long time in short words, as the language writes it: "2d 5h". Without `minutes` they are left out.
std::string DurationText(std::int64_t days, int hours, std::optional<int> minutes = {});

} // namespace engine
