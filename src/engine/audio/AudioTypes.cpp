/*
 * Makes the audio source known to the type registry.
 */
#include "engine/audio/AudioTypes.h"

#include "engine/audio/AudioSource.h"
#include "engine/types/Type.h"

namespace engine {

void RegisterAudioTypes()
{
    TypeRegistry::Register<AudioSource>();
}

} // namespace engine
