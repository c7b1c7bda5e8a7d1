#pragma once

#include "engine/scene/Component.h"
#include "widgets/Attention.h"

namespace engine {
class Template;
}

namespace vistoro {

/// Rings that spread behind a button to say that it is worth a tap, as long as the object
/// is active and the player has not left the screen alone for a while.
class DiffusionEffect : public engine::Component {
public:
    static void Describe(engine::Type<DiffusionEffect>& type);

    void ShowCoinButtonAnimation()
    {
        attention.Begin();
        GetObject().SetActive(true);
    }
    void CloseCoinButtonAnimation() { GetObject().SetActive(false); }

    void OnUpdate() override;

private:
    void MakeRing();

    engine::Ref<engine::Template> carat; ///< one ring
    engine::Ref<engine::Object> father;
    float caratTime = 0.5f; ///< seconds between two rings
    float time = 0; ///< since the last one
    Attention attention;
};

} // namespace vistoro
