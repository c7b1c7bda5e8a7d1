#pragma once

#include <string>
#include <string_view>

namespace Talvo {

/// A secret as a log may show it: stars, and the last four characters to tell it from others.
std::string Masked(std::string_view secret);
/// A JSON text with its tokens, secrets and device ids masked; of other texts only the size.
std::string MaskedBody(std::string_view json);

} // namespace Talvo
