#pragma once

#include "core/Singleton.h"
#include "engine/types/Ref.h"

namespace engine {
class AssetLoad;
class Object;
} // namespace engine

namespace vistoro {

class ShowItemEffect_Circle;

/// The one ring in the picture, around the thing that a prop points at. It is loaded when
/// it is first wanted, and again after its level has gone.
class ShowItemEffectManager : public Singleton<ShowItemEffectManager> {
public:
    void ShowItemCircle(const engine::Ref<engine::Object>& target);
    void HideItemCircle();

private:
    void OnLoaded(const engine::AssetLoad& load);

    engine::Ref<ShowItemEffect_Circle> m_showItemCircle;
    engine::Ref<engine::Object> wanted; ///< what the ring will go to once it is loaded
    bool isLoading = false;
};

} // namespace vistoro
