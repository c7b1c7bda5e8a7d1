#include "engine/app/EngineTypes.h"

namespace engine {

void RegisterEngineTypes() { }

} // namespace engine
