#include "engine/ui/RawImage.h"

#include "engine/types/Type.h"

namespace engine {

void RawImage::Describe(Type<RawImage>& type)
{
    type.Base<Graphic>();
    type.Field("texture", &RawImage::texture);
}

void RawImage::SetTexture(Ref<Texture> value)
{
    texture = std::move(value);
    MarkChanged();
    MarkSizeChanged();
}

Vector2 RawImage::PreferredSize() const
{
    if (!texture) {
        return {};
    }
    return { static_cast<float>(texture->Width()), static_cast<float>(texture->Height()) };
}

void RawImage::BuildMesh(Mesh& mesh)
{
    if (texture) {
        mesh.AddQuad(texture, GetRectTransform().GetRect(), { 0, 0, 1, 1 }, color);
    }
}

} // namespace engine
