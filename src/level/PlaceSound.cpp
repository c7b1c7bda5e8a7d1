#include "level/PlaceSound.h"

#include "engine/app/Clock.h"
#include "engine/audio/AudioSource.h"
#include "engine/render/Camera.h"
#include "engine/types/Type.h"

#include <algorithm>

namespace vistoro {

namespace {

constexpr float FullSize = 6, FarSize = 20; // of the camera: loud until the first, half as loud at the second
constexpr float PerSecond = 1.5f; // how fast the volume follows

} // namespace

void PlaceSound::Describe(engine::Type<PlaceSound>& type)
{
    type.Base<engine::Component>();
    type.Field("reach", &PlaceSound::reach);
}

void PlaceSound::OnUpdate()
{
    if (!source) {
        source = GetComponent<engine::AudioSource>();
    }
    const engine::Ref<engine::Camera> camera = engine::Camera::Main();
    const float distance = (camera->GetTransform().Position() - GetTransform().Position()).XY().Length();
    const float zoom = std::clamp((camera->Size() - FullSize) / (FarSize - FullSize), 0.0f, 1.0f);
    const float wanted = std::clamp(1 - distance / reach, 0.0f, 1.0f) * (1 - zoom / 2);
    const float step = PerSecond * engine::Clock::Step();
    volume = std::clamp(wanted, volume - step, volume + step);
    source->SetVolume(volume);
}

} // namespace vistoro
