#include "modes/events/ProgressPoints.h"

#include "core/EngineExtensions.h"
#include "engine/scene/Template.h"
#include "engine/text/Label.h"
#include "engine/types/Type.h"
#include "hud/EventsProgressCircle.h"

#include <string>

namespace vistoro {

using engine::Object;
using engine::Ref;

void ProgressPoints::Describe(engine::Type<ProgressPoints>& type)
{
    type.Base<engine::Component>();
    type.Field("greenPointOr", &ProgressPoints::greenPointOr);
    type.Field("nowPointOr", &ProgressPoints::nowPointOr);
    type.Field("nonePointOr", &ProgressPoints::nonePointOr);
}

void ProgressPoints::Init(int count, int progress)
{
    maxPoint = count;
    SetProgress(progress);
}

void ProgressPoints::SetProgress(int progress)
{
    for (const Ref<Object>& old : std::exchange(points, {})) {
        engine::DestroyNow(old);
    }
    for (int number = 1; number <= maxPoint; ++number) {
        const auto& look = number == progress ? nowPointOr : number < progress ? greenPointOr : nonePointOr;
        const Ref<Object> point = engine::Instantiate(look, Ref<Object>(&GetObject()));
        if (number == progress) {
            point->FindComponent<engine::Label>()->SetText(std::to_string(number));
        }
        point->GetComponent<EventsProgressCircle>()->SetIsShowLine(number < maxPoint);
        points.push_back(point);
    }
    EngineExtensions::FitRow(Ref<Object>(&GetObject()));
}

} // namespace vistoro
