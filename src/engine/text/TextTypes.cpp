#include "engine/text/TextTypes.h"

#include "engine/text/Label.h"
#include "engine/text/LocalizedLabel.h"
#include "engine/types/Type.h"

namespace engine {

void RegisterTextTypes()
{
    TypeRegistry::Register<Label>();
    TypeRegistry::Register<LocalizedLabel>();
}

} // namespace engine
