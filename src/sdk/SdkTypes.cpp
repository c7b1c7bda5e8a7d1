#include "sdk/SdkTypes.h"

#include "engine/types/Type.h"
#include "sdk/CoroutineHelper.h"

namespace Talvo {

void RegisterSdkTypes()
{
    engine::TypeRegistry::Register<CoroutineHelper>();
}

} // namespace Talvo
