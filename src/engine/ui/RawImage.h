#pragma once

#include "engine/ui/Graphic.h"

namespace engine {

/// Shows a texture as it is, or nothing.
class RawImage : public Graphic {
public:
    static void Describe(Type<RawImage>& type);

    const Ref<Texture>& GetTexture() const { return texture; }
    void SetTexture(Ref<Texture> value);
    /// The part of the texture that is shown, from 0 to 1; x, y is its lower left.
    const Rect& Part() const { return part; }
    void SetPart(const Rect& value);
    void SetNativeSize();

    Vector2 PreferredSize() const override;
    void BuildMesh(Mesh& mesh) override;

private:
    Ref<Texture> texture;
    Rect part { 0, 0, 1, 1 };
};

} // namespace engine
