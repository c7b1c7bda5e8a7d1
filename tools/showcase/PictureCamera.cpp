/*
 * Moves and resizes the main camera once a frame, from the touches that are not over the
 * interface. While there is one, Drag shifts the camera, zooms and measures speed; otherwise Glide
 * uses up that speed. StayInside comes last, so it corrects whatever the others did.
 */
#include "showcase/PictureCamera.h"

#include "engine/app/Clock.h"
#include "engine/input/Touches.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/types/Type.h"

#include <algorithm>
#include <cmath>
#include <ranges>

namespace showcase {

using namespace engine;

void PictureCamera::Describe(Type<PictureCamera>& type)
{
    type.Base<Component>();
    type.Field("picture", &PictureCamera::picture);
    type.Field("closest", &PictureCamera::closest);
}

void PictureCamera::OnUpdate()
{
    const bool isHeld = std::ranges::any_of(Touches::All(), [](const Touch& touch) { return !touch.isOverInterface; });
    if (isHeld) {
        Drag();
    } else {
        Glide();
    }
    StayInside();
}

void PictureCamera::Drag()
{
    // The middle of the fingers moves the picture, their distance from it zooms.
    Vector2 now, before;
    int count = 0;
    for (const Touch& touch : Touches::All()) {
        if (!touch.isOverInterface) {
            now += touch.position;
            before += touch.position - touch.movement;
            ++count;
        }
    }
    // The count is at least 1, since OnUpdate calls Drag only when such a touch exists.
    now = now / static_cast<float>(count);
    before = before / static_cast<float>(count);

    float spreadNow = 0, spreadBefore = 0;
    for (const Touch& touch : Touches::All()) {
        if (!touch.isOverInterface) {
            spreadNow += (touch.position - now).Length();
            spreadBefore += (touch.position - touch.movement - before).Length();
        }
    }

    const Ref<Camera> camera = Camera::Main();
    // Before minus now moves the camera against the fingers, so the picture goes with them.
    const Vector3 step = camera->ScreenToWorld(before) - camera->ScreenToWorld(now);
    camera->GetTransform().SetPosition(camera->GetTransform().Position() + step);
    // One finger has no spread to divide by. With two, a spread growing from 200 to 400 gives the
    // factor 0.5, and the picture looks twice as large.
    if (count > 1 && spreadNow > 0 && spreadBefore > 0) {
        ZoomAround(now, spreadBefore / spreadNow);
    }
    if (const float seconds = Clock::Step(); seconds > 0) {
        constexpr float Smoothing = 0.4f; // one jittery frame shall not decide where the picture flies
        // At a steady 10 units a second, speed goes from 0 to 4, then to 6.4.
        speed = speed + (step / seconds - speed) * Smoothing;
    }
}

void PictureCamera::Glide()
{
    const float seconds = Clock::Step();
    Transform& place = Camera::Main()->GetTransform();
    place.SetPosition(place.Position() + speed * seconds);
    constexpr float Friction = 5;
    // The exponential makes the slowing independent of the frame rate: after 0.2 seconds about 37%
    // of the speed is left.
    speed = speed * std::exp(-Friction * seconds);
}

void PictureCamera::ZoomAround(Vector2 pixel, float factor)
{
    const Ref<Camera> camera = Camera::Main();
    const Rect bounds = picture->WorldBounds();
    const float shape = static_cast<float>(Screen::Width()) / static_cast<float>(Screen::Height());
    // The size is half the visible height. A picture of 20 by 20 on a screen twice as wide as high
    // allows 5: a view 10 high and 20 wide.
    const float farthest = std::min(bounds.height, bounds.width / shape) / 2;

    const Vector3 held = camera->ScreenToWorld(pixel);
    // std::clamp needs its lower bound not above the upper, hence the min for a picture too small
    // for `closest`.
    camera->SetSize(std::clamp(camera->Size() * factor, std::min(closest, farthest), farthest));
    Transform& place = camera->GetTransform();
    // The new size puts another point under the pixel; this shift brings the held one back.
    place.SetPosition(place.Position() + held - camera->ScreenToWorld(pixel));
}

void PictureCamera::StayInside()
{
    const Ref<Camera> camera = Camera::Main();
    const Rect bounds = picture->WorldBounds(), seen = camera->VisibleArea();
    const auto correction = [](float low, float high, float seenLow, float seenHigh) {
        // For a picture from 0 to 100, a view from -3 to 17 gives +3, and one from 90 to 110 gives
        // -10.
        return std::max(low - seenLow, 0.0f) + std::min(high - seenHigh, 0.0f);
    };
    const Vector3 back { correction(bounds.x, bounds.Right(), seen.x, seen.Right()),
        correction(bounds.y, bounds.Top(), seen.y, seen.Top()), 0 };
    Transform& place = camera->GetTransform();
    place.SetPosition(place.Position() + back);
}

} // namespace showcase
