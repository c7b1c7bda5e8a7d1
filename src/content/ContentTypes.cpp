#include "content/ContentTypes.h"

#include "content/GameAssetMgr.h"
#include "engine/types/Type.h"

namespace vistoro {

void RegisterContentTypes()
{
    engine::TypeRegistry::Register<GameAssetMgr>();
}

} // namespace vistoro
