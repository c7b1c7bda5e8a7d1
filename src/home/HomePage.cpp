#include "home/HomePage.h"

#include "engine/types/Type.h"

namespace vistoro {

void HomePage::Describe(engine::Type<HomePage>& type)
{
    type.Base<ViewFragment>();
    type.Field("ClassName", &HomePage::className);
    type.Field("ScreenName", &HomePage::screenName);
}

} // namespace vistoro
