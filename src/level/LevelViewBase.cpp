#include "level/LevelViewBase.h"

#include "core/CoreEvents.h"
#include "core/EventMgr.h"
#include "engine/types/Type.h"
#include "engine/ui/RectTransform.h"
#include "level/LevelEvents.h"
#include "level/LevelManager.h"

namespace vistoro {

void LevelViewBase::Describe(engine::Type<LevelViewBase>& type)
{
    type.Base<LevelScreen>();
}

void LevelViewBase::RefreshItems(const std::string&, const engine::Vector2&, engine::Action success, bool)
{
    success();
}

void LevelViewBase::OnShow(const ViewDatas& datas)
{
    ViewBase::OnShow(datas);
    SetCurrent(this);
    EventMgr& events = EventMgr::Instance();
    events.AddListener<ViewChange>({ this, &LevelViewBase::OnViewChange });
    // The first banner makes its room under the buttons: they move up to where the finger was about to search.
    events.AddListener<UpdateBannerHeightEvent>({ this, [this](const auto&) { SwallowFirstTaps(); } });
    events.Raise(LevelViewShowEvent(this));
}

void LevelViewBase::OnClose()
{
    ViewBase::OnClose();
    if (Current() == this) {
        SetCurrent({});
    }
    EventMgr& events = EventMgr::Instance();
    events.RemoveListener<ViewChange>({ this, &LevelViewBase::OnViewChange });
    events.Raise(LevelViewCloseEvent(this));
}

void LevelViewBase::OnViewChange(const ViewChange& event)
{
    if (event.topShowView == this) {
        LevelManager::Instance()->ADContinue();
    } else {
        LevelManager::Instance()->ADPause();
    }
}

} // namespace vistoro
