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

void RawImage::SetPart(const Rect& value)
{
    part = value;
    MarkChanged();
    MarkSizeChanged();
}

void RawImage::SetNativeSize()
{
    if (texture) {
        const Vector2 size = PreferredSize();
        GetRectTransform().SetWidth(size.x);
        GetRectTransform().SetHeight(size.y);
    }
}

Vector2 RawImage::PreferredSize() const
{
    if (!texture) {
        return {};
    }
    return Vector2 { static_cast<float>(texture->Width()), static_cast<float>(texture->Height()) } * part.Size();
}

void RawImage::BuildMesh(Mesh& mesh)
{
    if (texture) {
        mesh.AddQuad(texture, GetRectTransform().GetRect(), { part.x, 1 - part.Top(), part.width, part.height }, color);
    }
}

} // namespace engine
