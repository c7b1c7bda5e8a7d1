#include "core/ExtensionFounction.h"

#include "core/EngineExtensions.h"
#include "core/GameLog.h"
#include "engine/render/Texture.h"

#include <algorithm>

namespace vistoro {

using engine::Pixels;
using engine::Ref;
using engine::Sprite;
using engine::Texture;

void ExtensionFounction::SetActiveExtension(const Ref<engine::Object>& object, bool isActive)
{
    EngineExtensions::UpdateActive(object, isActive);
}

Ref<Sprite> ExtensionFounction::GetSprite(const Ref<Texture>& texture)
{
    const auto width = static_cast<float>(texture->Width()), height = static_cast<float>(texture->Height());
    return Sprite::Create(texture, { 1, 1, width - 2, height - 2 }, { 0, 0 });
}

Ref<Texture> ExtensionFounction::GetTexture2D(const Ref<Sprite>& sprite)
{
    const Pixels all = sprite->GetTexture()->Read();
    const int left = static_cast<int>(sprite->Area().x), top = static_cast<int>(sprite->Area().y);
    Pixels part { static_cast<int>(sprite->Area().width), static_cast<int>(sprite->Area().height), {} };
    for (int y = top; y < top + part.height; ++y) {
        const auto row = all.rgba.begin() + (static_cast<std::ptrdiff_t>(y) * all.width + left) * 4;
        part.rgba.insert(part.rgba.end(), row, row + part.width * 4);
    }
    return Texture::Create(std::move(part));
}

Ref<Texture> ExtensionFounction::GetOnlyReadTexture2D(const Ref<Sprite>& sprite)
{
    return Texture::Create(sprite->GetTexture()->Read());
}

void ExtensionFounction::LogColor(std::string_view message, const engine::Color& color, ELogType type)
{
    const std::string text = GameLog::GetColorText(message, color);
    switch (type) {
    case ELogType::Log:
        return GameLog::Log(text);
    case ELogType::Warning:
        return GameLog::LogWarning(text);
    case ELogType::Error:
        return GameLog::LogError(text);
    }
    throw engine::ArgumentOutOfRange("There is no such kind of line", "type");
}

engine::Routine ExtensionFounction::DelayTime(engine::Component& owner, double seconds, engine::Action action)
{
    return EngineExtensions::StartDelayed(owner, seconds, std::move(action));
}

} // namespace vistoro
