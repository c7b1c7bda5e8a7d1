#pragma once

namespace engine {

void RegisterRenderTypes();

} // namespace engine
