#include "engine/text/TextTypes.h"

#include "engine/text/InputField.h"
#include "engine/text/Label.h"
#include "engine/text/LocalizedLabel.h"
#include "engine/types/Type.h"

namespace engine {

void RegisterTextTypes()
{
    TypeRegistry::Register<Label>();
    TypeRegistry::Register<InputField>();
    TypeRegistry::Register<TextCaret>();
    TypeRegistry::Register<LocalizedLabel>();
}

} // namespace engine
