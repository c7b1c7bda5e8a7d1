#include "core/EngineExtensions.h"

#include "engine/net/UrlText.h"
#include "engine/render/Texture.h"
#include "engine/types/Format.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/FollowConstraint.h"
#include "engine/ui/Layout.h"

#include <algorithm>

namespace vistoro {

using engine::Ref;

namespace {

void Follow(const Ref<engine::FollowConstraint>& constraint, const Ref<engine::Object>& target,
    const engine::Vector3& offset, const engine::Vector3& rest)
{
    if (constraint && target) {
        constraint->SetTarget(target);
        constraint->SetWeight(1);
        constraint->SetOffset(offset);
        constraint->SetRest(rest);
        constraint->SetEnabled(true);
    }
}

} // namespace

void EngineExtensions::FitRow(const Ref<engine::Object>& row)
{
    const auto rect = engine::RectTransform::Of(row);
    const float room = rect->Size().x * rect->LocalScale().x; // as long as before, however often this is asked
    const float width = std::max(room, engine::Layout::PreferredWidth(*row));
    rect->SetWidth(width);
    rect->SetLocalScale({ room / width, room / width, 1 });
}

void EngineExtensions::UpdateActive(const Ref<engine::Object>& object, bool isActive)
{
    if (object) {
        object->SetActive(isActive);
    }
}

void EngineExtensions::UpdateActive(const Ref<engine::Component>& component, bool isActive)
{
    if (component) {
        component->GetObject().SetActive(isActive);
    }
}

void EngineExtensions::Disable(const Ref<engine::CanvasGroup>& group)
{
    SetData(group, 0, false, false);
}

void EngineExtensions::Enable(const Ref<engine::CanvasGroup>& group)
{
    SetData(group, 1, true, true);
}

void EngineExtensions::SetData(
    const Ref<engine::CanvasGroup>& group, float alpha, bool isInteractable, bool blocksInput)
{
    if (group) {
        group->SetAlpha(alpha);
        group->SetInteractable(isInteractable);
        group->SetBlocksInput(blocksInput);
    }
}

float EngineExtensions::GetAspectRatio(const Ref<engine::Sprite>& sprite)
{
    return sprite->Area().width / sprite->Area().height;
}

void EngineExtensions::FollowParent(
    const Ref<engine::PositionConstraint>& constraint, const Ref<engine::Object>& target, const engine::Vector3& offset)
{
    Follow(constraint, target, offset, {});
}

void EngineExtensions::FollowParent(
    const Ref<engine::ScaleConstraint>& constraint, const Ref<engine::Object>& target, const engine::Vector3& offset)
{
    Follow(constraint, target, offset, { 1, 1, 1 });
}

std::string EngineExtensions::EscapeURL(std::string_view text)
{
    return engine::EscapeUrl(text);
}

std::vector<std::uint8_t> EngineExtensions::Convert2Bytes(std::string_view text)
{
    return { text.begin(), text.end() };
}

std::string EngineExtensions::Convert2String(const std::vector<std::uint8_t>& bytes)
{
    return { bytes.begin(), bytes.end() };
}

engine::Routine EngineExtensions::StartDelayed(engine::Component& owner, double seconds, engine::Action callback)
{
    return StartDelayed(owner, engine::Seconds(seconds), std::move(callback));
}

engine::Routine EngineExtensions::StartDelayed(engine::Component& owner, int frames, engine::Action callback)
{
    return owner.StartRoutine(engine::CallAfter(engine::Frames(frames), std::move(callback)));
}

engine::Routine EngineExtensions::StartDelayed(
    engine::Component& owner, const engine::Seconds& wait, engine::Action callback)
{
    return owner.StartRoutine(engine::CallAfter(wait, std::move(callback)));
}

} // namespace vistoro
