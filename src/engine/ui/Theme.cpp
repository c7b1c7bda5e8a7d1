#include "engine/ui/Theme.h"

#include "engine/json/Json.h"

namespace engine {

std::optional<Color> Theme::FindColor(std::string_view)
{
    return {};
}

} // namespace engine
