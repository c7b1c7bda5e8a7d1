#include "props/PropTypes.h"

#include "engine/types/Type.h"
#include "props/CompassGuideUIView.h"
#include "props/CompassManager.h"
#include "props/CompassProp.h"
#include "props/CompassUIView.h"
#include "props/HourglassesProp.h"
#include "props/MagnifiersProp.h"
#include "props/PropBar.h"

namespace vistoro {

void RegisterPropTypes()
{
    using engine::TypeRegistry;
    TypeRegistry::Register<PropBar>();
    TypeRegistry::Register<MagnifiersProp>();
    TypeRegistry::Register<HourglassesProp>();
    TypeRegistry::Register<CompassManager>();
    TypeRegistry::Register<CompassProp>();
    TypeRegistry::Register<CompassUIView>();
    TypeRegistry::Register<CompassGuideUIView>();
}

} // namespace vistoro
