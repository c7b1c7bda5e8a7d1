#include "engine/ui/UiTypes.h"

#include "engine/types/Type.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Fitters.h"
#include "engine/ui/FollowConstraint.h"
#include "engine/ui/Image.h"
#include "engine/ui/LayoutGroups.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/RectMask.h"
#include "engine/ui/RecyclingList.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"

namespace engine {

void RegisterUiTypes()
{
    TypeRegistry::Register<Canvas>();
    TypeRegistry::Register<CanvasGroup>();
    TypeRegistry::Register<HitTester>();
    TypeRegistry::Register<RectMask>();
    TypeRegistry::Register<Image>();
    TypeRegistry::Register<RawImage>();
    TypeRegistry::Register<LayoutElement>();
    TypeRegistry::Register<RowLayout>();
    TypeRegistry::Register<ColumnLayout>();
    TypeRegistry::Register<GridLayout>();
    TypeRegistry::Register<SizeFitter>();
    TypeRegistry::Register<AspectFitter>();
    TypeRegistry::Register<PositionConstraint>();
    TypeRegistry::Register<ScaleConstraint>();
    TypeRegistry::Register<ScrollView>();
    TypeRegistry::Register<RecyclingList>();
    TypeRegistry::Register<Selectable>();
    TypeRegistry::Register<Button>();
    TypeRegistry::Register<ToggleGroup>();
    TypeRegistry::Register<Toggle>();
    TypeRegistry::Register<Slider>();
}

} // namespace engine
