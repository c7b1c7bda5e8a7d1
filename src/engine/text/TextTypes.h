#pragma once

namespace engine {

void RegisterTextTypes();

} // namespace engine
