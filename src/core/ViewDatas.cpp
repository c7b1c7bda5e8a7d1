#include "core/ViewDatas.h"

#include "core/GameLog.h"

namespace vistoro {

void ViewDatas::TellOfWrongType(std::size_t index, const std::type_info& wanted) const
{
    GameLog::LogErrorFormat("A view wants its value {0} as {1}, but was given {2}", index, engine::ReadableName(wanted),
        engine::ReadableName(values[index].type()));
}

} // namespace vistoro
