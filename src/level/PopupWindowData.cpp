#include "level/PopupWindowData.h"

#include "data/EventsDay.h"
#include "engine/app/Clock.h"
#include "engine/types/Type.h"

namespace vistoro {

void PopupWindowData::Describe(engine::Type<PopupWindowData>& type)
{
    type.Field("SaveData", &PopupWindowData::SaveData);
    type.Field("TheDataShowViewName", &PopupWindowData::TheDataShowViewName);
}

void PopupWindowData::Refresh()
{
    if (EventsDay::Of(SaveData) != EventsDay::Today()) {
        TheDataShowViewName.clear();
        SaveData = engine::Calendar::Now();
        Save(true);
    }
}

} // namespace vistoro
