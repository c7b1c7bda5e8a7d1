#pragma once

#include "engine/scene/Component.h"

#include <vector>

namespace engine {
class Image;
class Sprite;
class Template;
} // namespace engine

namespace vistoro {

/// One of several points: filled, empty, or the one that comes next.
class MatchSelectOnePoint : public engine::Component {
public:
    static void Describe(engine::Type<MatchSelectOnePoint>& type);

    void SetSelect(bool isSelected, bool isNext);

private:
    engine::Ref<engine::Image> pointImage;
    engine::Ref<engine::Sprite> selectImage, notSelectSprite;
    engine::Ref<engine::Sprite> nextSprite; // none: it looks empty
};

/// A row of points that counts: how many things the player of a Match level holds and can hold,
/// how many levels of a day are done.
class MatchSelectPoint : public engine::Component {
public:
    static void Describe(engine::Type<MatchSelectPoint>& type);

    void Show(int places); ///< all empty
    void SetSelectCount(int count);

private:
    engine::Ref<engine::Template> matchSelectOnePoint;
    std::vector<engine::Ref<MatchSelectOnePoint>> showPoint;
};

} // namespace vistoro
