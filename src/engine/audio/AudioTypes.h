#pragma once

namespace engine {

/// Registers the classes of this folder that templates may name.
void RegisterAudioTypes();

} // namespace engine
