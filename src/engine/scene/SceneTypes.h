#pragma once

namespace engine {

void RegisterSceneTypes();

} // namespace engine
