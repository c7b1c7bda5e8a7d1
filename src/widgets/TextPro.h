#pragma once

#include "engine/text/Label.h"
#include "engine/types/Callback.h"

#include <vector>

namespace engine {
class Image;
class Sprite;
} // namespace engine

namespace vistoro {

/// A text with pictures in its lines. The text keeps an empty place for each (a `<quad>`
/// tag), and a child object with the picture lies over it. `TextProQuad` writes those tags.
class TextPro : public engine::Label {
public:
    struct SpriteInfo {
        engine::Ref<engine::Sprite> sprite;
        engine::Vector2 size; ///< canvas units
        bool isCenter = false; ///< in the middle of the text's width, and a little larger
        engine::Action OnClick; ///< none: touches go through
    };

    static void Describe(engine::Type<TextPro>& type);

    /// In the order of their places in the text.
    void AddImages(const std::vector<SpriteInfo>& images);
    void ClearImages();
    /// Which picture was tapped, for the action that runs because of it.
    const engine::Ref<engine::Image>& CurrentClickImage() const { return currentClickImage; }

    void OnStart() override;
    void BuildMesh(engine::Mesh& mesh) override;

private:
    void AddImage(const SpriteInfo& info);
    void SetClick(const engine::Ref<engine::Image>& image, const engine::Action& onClick);
    void PlaceImages() const;

    std::vector<SpriteInfo> spriteInfoList; // their objects are the text's first children
    engine::Ref<engine::Image> currentClickImage;
};

} // namespace vistoro
