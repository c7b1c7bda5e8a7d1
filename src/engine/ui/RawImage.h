#pragma once

#include "engine/ui/Graphic.h"

namespace engine {

/// Shows a texture as it is, or nothing.
class RawImage : public Graphic {
public:
    static void Describe(Type<RawImage>& type);

    const Ref<Texture>& GetTexture() const { return texture; }
    void SetTexture(Ref<Texture> value);

    Vector2 PreferredSize() const override;
    void BuildMesh(Mesh& mesh) override;

private:
    Ref<Texture> texture;
};

} // namespace engine
