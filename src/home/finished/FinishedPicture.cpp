#include "home/finished/FinishedPicture.h"

#include "content/ResourceSubstitutionManager.h"
#include "core/ViewMgr.h"
#include "engine/anim/Tween.h"
#include "engine/render/Texture.h"
#include "engine/types/Type.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/RectTransform.h"

#include <algorithm>

namespace vistoro {

using engine::Ref;
using engine::Vector2;

namespace {

/// The large picture, or the thumbnail in its place.
void Load(const std::string& mapId, AssetPicture::Callback loaded)
{
    ResourceSubstitutionManager& files = ResourceSubstitutionManager::Instance();
    if (FinishedPicture::IsThere(mapId)) {
        files.GetMapPictureAsset(mapId)->GetPictureAsset(std::move(loaded));
    } else if (const Ref<MapAsset> map = files.GetMapAsset(mapId)) {
        map->GetThumbnailAsset(std::move(loaded));
    }
}

} // namespace

void FinishedPicture::Describe(engine::Type<FinishedPicture>& type)
{
    type.Base<Component>();
    type.Field("frame", &FinishedPicture::frame);
    type.Field("picture", &FinishedPicture::picture);
    type.Field("border", &FinishedPicture::border);
}

bool FinishedPicture::IsThere(const std::string& mapId)
{
    const Ref<MapPictureAsset> file = ResourceSubstitutionManager::Instance().GetMapPictureAsset(mapId);
    return file && file->IsAvailable();
}

void FinishedPicture::Prepare(const std::string& mapId)
{
    Load(mapId, {});
}

void FinishedPicture::Release(const std::string& mapId)
{
    if (const Ref<MapPictureAsset> file = ResourceSubstitutionManager::Instance().GetMapPictureAsset(mapId)) {
        file->TryUnloadTexture2D();
    }
}

void FinishedPicture::Show(const std::string& mapId)
{
    Load(mapId, { this, [this](const Ref<engine::Texture>& texture, const std::string&) { OnLoaded(texture); } });
}

void FinishedPicture::OnLoaded(const Ref<engine::Texture>& texture)
{
    picture->SetTexture(texture);
    picture->SetEnabled(true);
    Fit();
}

void FinishedPicture::Fit()
{
    const Ref<engine::Texture> texture = Picture();
    if (!texture) {
        return;
    }
    const Vector2 room = engine::RectTransform::Of(&GetObject())->Size() - Vector2 { 2 * border, 2 * border };
    const Vector2 size { static_cast<float>(texture->Width()), static_cast<float>(texture->Height()) };
    const float scale = std::min(room.x / size.x, room.y / size.y);
    frame->SetSizeDelta(size * scale + Vector2 { 2 * border, 2 * border });
}

Ref<engine::Texture> FinishedPicture::Picture() const
{
    return picture->GetTexture();
}

FinishedPicture::Place FinishedPicture::FramePlace() const
{
    return { frame->Position(), picture->GetTexture() ? frame->Size().x * frame->WorldScale().x : 0 };
}

/// From another screen's place to this one's own.
void FinishedPicture::TakeOver(
    const Place& place, float seconds, const engine::Curve& pace, engine::Action arrived) const
{
    const Vector2 rest = frame->AnchoredPosition(); // holds when the window changes its shape
    if (const float width = FramePlace().width; width > 0 && place.width > 0) {
        frame->SetLocalScale(frame->LocalScale() * (place.width / width));
        frame->SetPosition(place.position);
    }
    engine::ScaleTo(frame, 1, seconds).SetEase(pace);
    engine::MoveAnchored(frame, rest, seconds).SetEase(pace).OnComplete(std::move(arrived));
}

Vector2 FinishedPicture::PictureSize() const
{
    return frame->Size() - Vector2 { 2 * border, 2 * border };
}

float FinishedPicture::ScaleToFillScreen() const
{
    const Vector2 screen = ViewMgr::Instance()->LayerRoot(EViewLayer::PopLayer)->Size();
    const Vector2 size = PictureSize();
    return std::max(screen.x / size.x, screen.y / size.y);
}

} // namespace vistoro
