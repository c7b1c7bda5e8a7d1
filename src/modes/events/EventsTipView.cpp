#include "modes/events/EventsTipView.h"

#include "core/CoreEvents.h"
#include "core/EventMgr.h"
#include "core/ILUtil.h"
#include "core/ViewAttribute.h"
#include "data/EventsRemoteConfig.h"
#include "data/GameConfig.h"
#include "engine/text/Label.h"
#include "engine/types/Format.h"
#include "engine/types/Type.h"

namespace vistoro {

void EventsTipView::Describe(engine::Type<EventsTipView>& type)
{
    type.Base<ViewBase>();
    type.Attribute(ViewAttribute("Views/EventsTipView"));
    type.Field("text1", &EventsTipView::text1);
    type.Field("text2", &EventsTipView::text2);
}

void EventsTipView::OnShow(const ViewDatas&)
{
    WriteTexts();
    EventMgr::Instance().AddListener<EventChangeLanguage>({ this, &EventsTipView::OnChangeLanguage });
}

void EventsTipView::WriteTexts()
{
    const auto config = GameConfig::GetConfig<EventsRemoteConfig>();
    const auto with = [](const char* key, int number) { return engine::FormatLoaded(ILUtil::Translate(key), number); };
    text1->SetText(with("events_explain1", config->number_of_events_levels));
    text2->SetText(ILUtil::Translate("events_explain2") + "\n"
        + with("events_explain2_end", config->events_two_chest_rewards) + "\n"
        + with("events_explain2_end1", config->events_highest_reward));
}

} // namespace vistoro
