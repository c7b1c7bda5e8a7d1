#include "widgets/FollowsReading.h"

#include "engine/text/Label.h"
#include "engine/text/Texts.h"
#include "engine/types/Type.h"

#include <utility>

namespace vistoro {

namespace {

engine::TextAlignment OtherSide(engine::TextAlignment side)
{
    using enum engine::TextAlignment;
    return side == Left ? Right : side == Right ? Left : Center;
}

} // namespace

void FollowsReading::Describe(engine::Type<FollowsReading>& type)
{
    type.Base<Component>();
    type.Field("pointers", &FollowsReading::pointers);
}

void FollowsReading::OnCreate()
{
    engine::Texts::LanguageChanged().Add({ this, &FollowsReading::Follow });
    Follow();
}

void FollowsReading::OnDestroy()
{
    engine::Texts::LanguageChanged().Remove({ this, &FollowsReading::Follow });
}

void FollowsReading::Follow()
{
    const bool isRightToLeft = engine::Texts::IsRightToLeft();
    if (std::exchange(isMirrored, isRightToLeft) == isRightToLeft) {
        return;
    }
    GetObject().VisitChildren([](engine::Object& child) {
        if (const engine::Ref<engine::RectTransform> rect = engine::RectTransform::Of(&child)) {
            rect->Mirror(engine::Axis::Horizontal, false, true);
        }
    });
    for (const engine::Ref<engine::Label>& text : GetObject().FindComponents<engine::Label>(true)) {
        text->SetAlignment(OtherSide(text->Alignment()));
    }
    for (const engine::Ref<engine::RectTransform>& pointer : pointers) {
        const engine::Vector3 scale = pointer->LocalScale();
        pointer->SetLocalScale({ -scale.x, scale.y, scale.z });
    }
}

} // namespace vistoro
