#include "modes/whereis/WhereIsLevelAndUI.h"

namespace vistoro {

std::shared_ptr<::vistoro::MapLevelBase> WhereIsLevelAndUI::GetMapLevelBase()
{
    return std::make_shared<MapLevelWhereIs>(files);
}

} // namespace vistoro
