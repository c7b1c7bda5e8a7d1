#include "props/HourglassesProp.h"

#include "core/MusicManager.h"
#include "data/PlayerDataMgr.h"
#include "engine/types/Type.h"
#include "props/ReachForProp.h"

namespace vistoro {

void HourglassesProp::Describe(engine::Type<HourglassesProp>& type)
{
    type.Base<PropBase>();
}

bool HourglassesProp::Use()
{
    const bool isOwned = ReachForProp(EPropsType());
    if (isOwned) {
        MusicManager::Instance()->PlayEffectMusic(ESoundType::Hint);
        PlayerDataMgr::Instance().CostTimer(1);
    }
    RefreshPropPanel();
    return isOwned;
}

} // namespace vistoro
