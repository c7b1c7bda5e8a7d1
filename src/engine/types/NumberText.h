#pragma once

#include <string>

namespace engine {

/// A number as texts outside JSON show it: at most 7 significant digits, no
/// trailing zeros, "1.5E+07" from ten millions on. Saved item ids hold such texts,
/// so the form is fixed.
std::string NumberText(float number);

} // namespace engine
