#include "widgets/ChestPicture.h"

#include "core/EngineExtensions.h"
#include "engine/render/Texture.h"
#include "engine/types/Type.h"
#include "engine/ui/Image.h"

namespace vistoro {

void ChestPicture::LookSprites::Describe(engine::Type<LookSprites>& type)
{
    type.Field("body", &LookSprites::body);
    type.Field("lid", &LookSprites::lid);
    type.Field("openLid", &LookSprites::openLid);
}

void ChestPicture::Describe(engine::Type<ChestPicture>& type)
{
    type.Base<Component>();
    type.Field("looks", &ChestPicture::looks);
    type.Field("body", &ChestPicture::body);
    type.Field("lid", &ChestPicture::lid);
    type.Field("openLid", &ChestPicture::openLid);
}

void ChestPicture::Show(Look look, bool isOpen)
{
    const LookSprites& sprites = looks.at(static_cast<std::size_t>(look));
    body->SetSprite(sprites.body);
    lid->SetSprite(sprites.lid);
    openLid->SetSprite(sprites.openLid);
    EngineExtensions::UpdateActive(lid, !isOpen);
    EngineExtensions::UpdateActive(openLid, isOpen);
}

} // namespace vistoro
