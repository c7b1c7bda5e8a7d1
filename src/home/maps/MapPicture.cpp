#include "home/maps/MapPicture.h"

#include "content/MapAsset.h"
#include "engine/render/Texture.h"
#include "engine/ui/RawImage.h"

namespace vistoro {

void ShowMapPicture(const engine::Ref<engine::RawImage>& image, const engine::Ref<MapAsset>& files)
{
    files->GetThumbnailAsset({ image.Get(), [image](const engine::Ref<engine::Texture>& texture, const std::string&) {
                                  image->SetTexture(texture);
                                  image->SetEnabled(true);
                              } });
}

} // namespace vistoro
