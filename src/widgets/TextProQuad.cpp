#include "widgets/TextProQuad.h"

#include "core/GameLog.h"
#include "engine/render/Texture.h"
#include "engine/types/Type.h"
#include "engine/ui/Canvas.h"
#include "widgets/TextPro.h"

#include <algorithm>
#include <cmath>

namespace vistoro {

using engine::Vector2;

namespace {

constexpr float MaxHeight = 500; // canvas units

std::string Trim(const std::string& text)
{
    constexpr const char* Blanks = " \t\r\n";
    const std::size_t first = text.find_first_not_of(Blanks);
    return first == text.npos ? "" : text.substr(first, text.find_last_not_of(Blanks) - first + 1);
}

std::string PlaceFor(Vector2 size)
{
    return engine::Format(
        "<quad material=1 size={:04} width={:.3f} />", std::lround(size.y), static_cast<double>(size.x / size.y));
}

} // namespace

void TextProQuad::Describe(engine::Type<TextProQuad>& type)
{
    type.Base<Component>();
    type.Field("tagStartChar", &TextProQuad::tagStartChar);
    type.Field("tagEndChar", &TextProQuad::tagEndChar);
    type.Field("tagSplitChar", &TextProQuad::tagSplitChar);
    type.Field("baseFontSize", &TextProQuad::baseFontSize);
    type.Field("spriteDict", &TextProQuad::spriteDict);
    type.Field("eventDict", &TextProQuad::eventDict);
}

void TextProQuad::UpdateQuadText()
{
    SetTextProText(std::string(GetComponent<TextPro>()->Text()));
}

void TextProQuad::SetTextProText(const std::string& text)
{
    const auto label = GetComponent<TextPro>();
    std::vector<TextPro::SpriteInfo> images;
    std::string shown;
    std::size_t copied = 0; // how much of the text `shown` stands for
    for (std::size_t end = text.find(tagEndChar); end != text.npos; end = text.find(tagEndChar, end + 1)) {
        const std::size_t start = text.rfind(tagStartChar, end);
        if (start == text.npos || start < copied) {
            continue;
        }
        const std::string tag = text.substr(start + tagStartChar.size(), end - start - tagStartChar.size());
        const std::size_t split = tag.find(tagSplitChar);
        const std::string key = tag.substr(0, split);
        const engine::Ref<engine::Sprite>* sprite = spriteDict.Find(Trim(key));
        if (sprite == nullptr || !*sprite) {
            continue;
        }
        const Vector2 size = SpriteExtensions::GetRatioSizeByMax(**sprite, label->GetRectTransform().Size().x,
            MaxHeight, label->FontSize() / static_cast<float>(baseFontSize));
        shown += text.substr(copied, start - copied) + PlaceFor(size);
        copied = end + tagEndChar.size();
        images.push_back({ .sprite = *sprite,
            .size = size,
            .OnClick =
                split == tag.npos ? engine::Action() : FindEvent(key, tag.substr(split + tagSplitChar.size())) });
    }
    originalText = text;
    label->ClearImages();
    label->AddImages(images);
    label->SetText(shown + text.substr(copied));
}

engine::Action TextProQuad::FindEvent(const std::string& sprite, const std::string& event)
{
    const std::string key = Trim(event);
    if (!eventDict.Contains(key)) {
        GameLog::LogError(
            "TextProQuad(" + GetObject().Name() + ") cannot found the Sprite(" + sprite + ") event = " + event + ".");
        return {};
    }
    return { this, [this, key] { eventDict.At(key)(); } };
}

Vector2 SpriteExtensions::GetRatioSizeByMax(const engine::Sprite& sprite, float maxWidth, float maxHeight, float scale)
{
    const Vector2 size = sprite.Size() * (engine::Canvas::PixelsPerUnit * scale);
    return size * std::min({ 1.0f, maxWidth / size.x, maxHeight / size.y });
}

} // namespace vistoro
