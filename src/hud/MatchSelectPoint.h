#pragma once

#include "engine/scene/Component.h"

#include <vector>

namespace engine {
class Image;
class Sprite;
class Template;
} // namespace engine

namespace vistoro {

/// One place in the hand.
class MatchSelectOnePoint : public engine::Component {
public:
    static void Describe(engine::Type<MatchSelectOnePoint>& type);

    void SetSelect(bool isSelected);

private:
    engine::Ref<engine::Image> pointImage;
    engine::Ref<engine::Sprite> selectImage, notSelectSprite;
};

/// How many things the player of a Match level holds, and can hold.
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
