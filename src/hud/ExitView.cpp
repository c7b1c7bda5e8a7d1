#include "hud/ExitView.h"

#include "core/EventMgr.h"
#include "engine/types/Type.h"
#include "hud/LevelPauseView.h"
#include "level/GameTouchManager.h"

namespace vistoro {

void ExitView::Describe(engine::Type<ExitView>& type)
{
    type.Base<ViewBase>();
    type.Operation("OnYes", &ExitView::OnYes);
}

void ExitView::OnShow(const ViewDatas& datas)
{
    ViewBase::OnShow(datas);
    GameTouchManager::Instance()->StopTouch();
}

void ExitView::OnClose()
{
    ViewBase::OnClose();
    GameTouchManager::Instance()->StartTouch();
}

void ExitView::OnYes()
{
    CloseSelf();
    EventMgr::Instance().Raise(GameQuitEvent());
}

} // namespace vistoro
