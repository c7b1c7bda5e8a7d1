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

void ChangeSide(engine::Object& object)
{
    if (const engine::Ref<engine::RectTransform> rect = engine::RectTransform::Of(&object)) {
        rect->Mirror(engine::Axis::Horizontal, false, false);
    }
    if (const engine::Ref<engine::Label> text = object.GetComponent<engine::Label>()) {
        text->SetAlignment(OtherSide(text->Alignment()));
    }
}

void MirrorBelow(engine::Object& object)
{
    object.VisitChildren([](engine::Object& child) {
        ChangeSide(child);
        if (!child.GetComponent<FollowsReading>()) { // else it sees to its own inside
            MirrorBelow(child);
        }
    });
}

} // namespace

void FollowsReading::Describe(engine::Type<FollowsReading>& type)
{
    type.Base<Component>();
    type.Field("pointers", &FollowsReading::pointers);
    type.Field("movesItself", &FollowsReading::movesItself);
    type.Field("isMirrored", &FollowsReading::isMirrored); // so that a clone isn't turned again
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
    if (movesItself) {
        ChangeSide(GetObject());
    }
    MirrorBelow(GetObject());
    for (const engine::Ref<engine::RectTransform>& pointer : pointers) {
        const engine::Vector3 scale = pointer->LocalScale();
        pointer->SetLocalScale({ -scale.x, scale.y, scale.z });
    }
}

} // namespace vistoro
