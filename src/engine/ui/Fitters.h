#pragma once

#include "engine/ui/Layout.h"

namespace engine {

/// Makes its object as large as its content would like: the text on it, or the
/// children of its row, column or grid.
class SizeFitter : public LayoutPart {
public:
    static void Describe(Type<SizeFitter>& type);

    bool Fits(Axis axis) const { return axis == Axis::Horizontal ? width : height; }
    void SetFits(Axis axis, bool value) { Change(axis == Axis::Horizontal ? width : height, value); }

    std::optional<float> OwnSize(Axis axis) const override;

private:
    bool width = false, height = false;
};

enum class AspectMode {
    InsideParent, ///< as large as fits
    AroundParent, ///< as small as covers it
    HeightFromWidth,
    WidthFromHeight,
};

/// Keeps the proportions of its object, such as those of a picture.
class AspectFitter : public LayoutPart {
public:
    static void Describe(Type<AspectFitter>& type);

    /// Width divided by height.
    float Ratio() const { return ratio; }
    void SetRatio(float value) { Change(ratio, value); }
    AspectMode Mode() const { return mode; }

    std::optional<float> OwnSize(Axis axis) const override;

protected:
    std::size_t SizesOn(Axis axis) const override;

private:
    float ratio = 1;
    AspectMode mode = AspectMode::InsideParent;
};

} // namespace engine
