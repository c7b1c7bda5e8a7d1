#include "hud/LevelPauseView.h"

#include "core/EventMgr.h"
#include "core/ViewAttribute.h"
#include "engine/types/Type.h"
#include "widgets/SoundSwitches.h"

namespace vistoro {

void LevelPauseView::Describe(engine::Type<LevelPauseView>& type)
{
    type.Base<ViewBase>();
    type.Attribute(ViewAttribute("Views/LevelPauseView"));
    type.Field("switches", &LevelPauseView::switches);
    type.Operation("Quit", &LevelPauseView::Quit);
}

void LevelPauseView::OnShow(const ViewDatas& datas)
{
    ViewBase::OnShow(datas);
    switches->Init(EventKinds::ESettingSource::game_pause);
}

void LevelPauseView::Quit()
{
    EventMgr::Instance().Raise(GameQuitEvent());
}

} // namespace vistoro
