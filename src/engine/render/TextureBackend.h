#pragma once

#include "engine/render/Texture.h"

struct SDL_Texture;

namespace engine {

/// What the drawing device holds of a texture. The pixels also stay in plain
/// memory, so a device that lost its textures gets them again. For the sources
/// of render/ only.
struct Texture::Backend {
    ~Backend() { Forget(); }

    /// The device's copy, made on first use; null when there is nothing to draw.
    SDL_Texture* OnDevice(bool inGray);
    void Update(int x, int y, const Pixels& part);
    void Forget();

    Pixels pixels;

private:
    SDL_Texture* plain = nullptr; // owned
    SDL_Texture* gray = nullptr; // owned
    int device = 0; // the one that both belong to
};

/// Whether the device wants colours multiplied by their alpha, which keeps soft
/// edges clean when a picture is scaled. Only the plain software one cannot.
bool UsesPremultipliedColors();

/// The device has lost its textures; every one is made anew when it is drawn.
void ForgetDeviceTextures();

} // namespace engine
