#include "level/ClosesWithLevel.h"

#include "core/EventMgr.h"
#include "core/ViewBase.h"
#include "engine/types/Type.h"
#include "level/LevelEvents.h"

namespace vistoro {

void ClosesWithLevel::Describe(engine::Type<ClosesWithLevel>& type)
{
    type.Base<engine::Component>();
}

void ClosesWithLevel::OnEnable()
{
    EventMgr::Instance().AddListener<LevelPopViewCloseEvent>({ this, &ClosesWithLevel::OnLevelClosed });
}

void ClosesWithLevel::OnDisable()
{
    EventMgr::Instance().RemoveListener<LevelPopViewCloseEvent>({ this, &ClosesWithLevel::OnLevelClosed });
}

void ClosesWithLevel::OnLevelClosed(const LevelPopViewCloseEvent&)
{
    GetObject().GetComponent<ViewBase>()->CloseSelf();
}

} // namespace vistoro
