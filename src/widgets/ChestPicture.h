#pragma once

#include "engine/scene/Component.h"

#include <vector>

namespace engine {
class Image;
class Sprite;
} // namespace engine

namespace vistoro {

/// A chest as it stands there, closed or empty. Finer ones have a finer look: `ChestLook.h` says which.
class ChestPicture : public engine::Component {
public:
    enum class Look { Wood = 0, Silver, Royal };
    struct LookSprites {
        static void Describe(engine::Type<LookSprites>& type);
        engine::Ref<engine::Sprite> body, lid, openLid;
    };

    static void Describe(engine::Type<ChestPicture>& type);

    void Show(Look look, bool isOpen);

private:
    std::vector<LookSprites> looks; // in the order of `Look`
    engine::Ref<engine::Image> body, lid, openLid;
};

} // namespace vistoro
