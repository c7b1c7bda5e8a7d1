#include "engine/ui/UiTypes.h"

#include "engine/types/TypeInfo.h"

namespace engine {

void RegisterUiTypes() { }

} // namespace engine
