#include "home/HomeTypes.h"

#include "engine/types/Type.h"
#include "home/BackgroundView.h"
#include "home/HomePage.h"
#include "home/RestoreProgressManager.h"
#include "home/RestoreProgressView.h"

namespace vistoro {

void RegisterHomeTypes()
{
    engine::TypeRegistry::Register<BackgroundView>();
    engine::TypeRegistry::Register<HomePage>();
    engine::TypeRegistry::Register<RestoreProgressView>();
    engine::TypeRegistry::Register<RestoreProgressManager>();
}

} // namespace vistoro
