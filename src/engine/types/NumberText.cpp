#include "engine/types/NumberText.h"

#include <fmt/format.h>

namespace engine {

std::string NumberText(float number)
{
    return fmt::format("{:.7G}", number);
}

} // namespace engine
