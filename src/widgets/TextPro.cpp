#include "widgets/TextPro.h"

#include "core/EngineExtensions.h"
#include "core/GameLog.h"
#include "engine/render/Texture.h"
#include "engine/types/Type.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"

#include <algorithm>

namespace vistoro {

using engine::Image;
using engine::Object;
using engine::Ref;
using engine::Vector2;

namespace {

constexpr float SpriteCenterScale = 1.35f;

} // namespace

void TextPro::Describe(engine::Type<TextPro>& type)
{
    type.Base<Label>();
}

void TextPro::OnStart()
{
    if (!Wraps()) {
        GameLog::LogWarning("TextPro needs set [horizontalOverflow] to [Wrap].");
        SetWraps(true);
    }
    if (IsCut()) {
        GameLog::LogWarning("TextPro needs set [verticalOverflow] to [Overflow].This can block <quad/> height "
                            "caculation error in some cases. ");
        SetCut(false);
    }
}

void TextPro::AddImages(const std::vector<SpriteInfo>& images)
{
    std::ranges::for_each(images, [this](const SpriteInfo& info) { AddImage(info); });
    MarkChanged();
}

void TextPro::AddImage(const SpriteInfo& info)
{
    const std::vector<Ref<Object>> children = GetObject().Children();
    const std::size_t index = spriteInfoList.size();
    spriteInfoList.push_back(info);
    const Ref<Object> object = index < children.size() ? children[index] : Object::Create("", &GetObject());
    object->SetName("Image-" + info.sprite->Name());
    object->SetActive(true);
    const Ref<Image> image = EngineExtensions::GetOrAddComponent<Image>(object);
    image->SetSprite(info.sprite);
    image->GetRectTransform().SetSizeDelta(info.size);
    SetClick(image, info.OnClick);
}

void TextPro::SetClick(const Ref<Image>& image, const engine::Action& onClick)
{
    image->SetTakesTouches(static_cast<bool>(onClick));
    if (!onClick) {
        engine::Destroy(Ref<Component>(image->GetComponent<engine::Button>()));
        return;
    }
    const auto button = EngineExtensions::GetOrAddComponent<engine::Button>(&image->GetObject());
    button->onClick.RemoveAll(); // the last text's action
    button->onClick.Add({ this, [this, image, onClick] {
                             currentClickImage = image;
                             onClick();
                             currentClickImage = {};
                         } });
}

void TextPro::ClearImages()
{
    spriteInfoList.clear();
    for (const Ref<Object>& child : GetObject().Children()) {
        child->SetActive(false); // the next text will want some again
    }
}

void TextPro::BuildMesh(engine::Mesh& mesh)
{
    Label::BuildMesh(mesh);
    PlaceImages(); // children are drawn after this, so they are there in the same frame
}

void TextPro::PlaceImages() const
{
    const std::vector<Vector2> corners = PlaceCorners();
    const std::vector<Ref<Object>> images = GetObject().Children();
    const float shrinking = ShownFontSize() / FontSize(); // best fit makes the places smaller, too
    // Should there be more places than pictures, these belong to the last ones.
    const std::size_t count = std::min({ corners.size(), images.size(), spriteInfoList.size() });
    for (std::size_t i = 0; i < count; ++i) {
        const SpriteInfo& info = spriteInfoList[spriteInfoList.size() - count + i];
        engine::Transform& image = images[spriteInfoList.size() - count + i]->GetTransform();
        const Vector2 size = info.size * shrinking;
        Vector2 middle = corners[corners.size() - count + i] + size / 2;
        if (info.isCenter) {
            middle.x += (GetRectTransform().Size().x - size.x) / 2;
        }
        const float scale = shrinking * (info.isCenter ? SpriteCenterScale : 1);
        image.SetLocalPosition(middle);
        image.SetLocalScale({ scale, scale, 1 });
    }
}

} // namespace vistoro
