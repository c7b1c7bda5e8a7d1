#pragma once

#include "engine/scene/Component.h"
#include "engine/types/Actions.h"
#include "engine/types/OrderedMap.h"

#include <string>

namespace engine {
class Sprite;
}

namespace vistoro {

class TextPro;

/// Shows pictures in the text on its object: "[coin] 250" has a coin, if the template names
/// a sprite "coin". "[coin,open]" can also be tapped, for what the template calls "open".
///
/// The tags are replaced when the text is given; one set in another way needs `UpdateQuadText`.
class TextProQuad : public engine::Component {
public:
    static void Describe(engine::Type<TextProQuad>& type);

    void SetTextProText(const std::string& text);
    void UpdateQuadText();
    const std::string& OriginalText() const { return originalText; } ///< with its tags

    void OnCreate() override { UpdateQuadText(); }

private:
    engine::Action FindEvent(const std::string& sprite, const std::string& event);

    std::string tagStartChar = "[", tagEndChar = "]", tagSplitChar = ",";
    int baseFontSize = 60; // at which sprites have their own size
    engine::OrderedMap<std::string, engine::Ref<engine::Sprite>> spriteDict;
    engine::OrderedMap<std::string, engine::Actions> eventDict;
    std::string originalText;
};

class SpriteExtensions {
public:
    /// The sprite's size times `scale`, made smaller where it would leave these bounds.
    static engine::Vector2 GetRatioSizeByMax(
        const engine::Sprite& sprite, float maxWidth, float maxHeight, float scale);
};

} // namespace vistoro
