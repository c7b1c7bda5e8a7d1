#include "home/HomeTypes.h"

#include "engine/types/Type.h"
#include "home/BackgroundView.h"
#include "home/HomePage.h"

namespace vistoro {

void RegisterHomeTypes()
{
    engine::TypeRegistry::Register<BackgroundView>();
    engine::TypeRegistry::Register<HomePage>();
}

} // namespace vistoro
