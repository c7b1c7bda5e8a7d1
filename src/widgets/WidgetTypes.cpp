#include "widgets/WidgetTypes.h"

#include "engine/types/Type.h"
#include "widgets/AdapterSafeArea.h"
#include "widgets/BgTextLayout.h"
#include "widgets/EffecrManager.h"
#include "widgets/RotateSelf.h"

namespace vistoro {

void RegisterWidgetTypes()
{
    engine::TypeRegistry::Register<AdapterSafeArea>();
    engine::TypeRegistry::Register<AdapterBannerSafeArea>();
    engine::TypeRegistry::Register<BgTextLayout>();
    engine::TypeRegistry::Register<RotateSelf>();
    engine::TypeRegistry::Register<EffecrManager>();
}

} // namespace vistoro
