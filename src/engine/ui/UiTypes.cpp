#include "engine/ui/UiTypes.h"

#include "engine/types/Type.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/RectMask.h"

namespace engine {

void RegisterUiTypes()
{
    TypeRegistry::Register<Canvas>();
    TypeRegistry::Register<CanvasGroup>();
    TypeRegistry::Register<HitTester>();
    TypeRegistry::Register<RectMask>();
    TypeRegistry::Register<Image>();
    TypeRegistry::Register<RawImage>();
}

} // namespace engine
