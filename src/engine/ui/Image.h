#pragma once

#include "engine/ui/Graphic.h"

namespace engine {

enum class FillMethod { Horizontal, Vertical, Radial };
enum class Side { Left, Bottom, Right, Top };

/// A sprite, stretched over its rectangle; without one, the plain colour. The borders
/// of a sprite that has some keep their size, the middle stretches or repeats.
///
/// It can be shown in part: from a side, or like a clock's hand around the centre. A
/// sprite with borders gets shorter then, so that the end of a bar stays round.
class Image : public Graphic {
public:
    static void Describe(Type<Image>& type);

    const Ref<Sprite>& GetSprite() const { return sprite; }
    void SetSprite(Ref<Sprite> value);
    /// Shown instead of the sprite, until it is set to none again.
    void SetOverrideSprite(Ref<Sprite> value);
    /// The one that is shown.
    const Ref<Sprite>& ActiveSprite() const { return overrideSprite ? overrideSprite : sprite; }

    /// How much is shown, from 0 to 1.
    float FillAmount() const { return fillAmount; }
    void SetFillAmount(float value);
    /// `start` is the side where it begins to show. `clockwise` matters for radial ones.
    void SetFill(FillMethod method, Side start, bool clockwise = true);

    /// Gives the rectangle the sprite's own size.
    void SetNativeSize();
    Vector2 PreferredSize() const override;
    void BuildMesh(Mesh& mesh) override;

private:
    Ref<Sprite> sprite, overrideSprite;
    bool tiled = false;
    bool preservesAspect = false;
    FillMethod fillMethod = FillMethod::Horizontal;
    Side fillStart = Side::Left;
    bool fillsClockwise = true;
    float fillAmount = 1;
};

} // namespace engine
