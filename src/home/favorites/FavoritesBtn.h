#pragma once

#include "engine/scene/Component.h"

namespace engine {
class Template;
}

namespace vistoro {

struct FavoritesBtnScaleAnimationEvent;
struct FavoritesBtnSrotingOrderToNormalEvent;
struct FavoritesBtnSrotingOrderToTopEvent;
struct GetFavoritesBtnPosEvent;
struct OnMainUIOnShowEvent;
struct OnRestoreSuccess;

/// The way from the home screen to the finished pictures, and where new ones fly to. It shows
/// from the first passed map on; since it hides itself until then, it must begin active.
class FavoritesBtn : public engine::Component {
public:
    static void Describe(engine::Type<FavoritesBtn>& type);

    void OpenFolder();

    void OnCreate() override;

private:
    void RefreshActiveState();
    void OnHomeShown(const OnMainUIOnShowEvent&) { RefreshActiveState(); }
    void OnRestored(const OnRestoreSuccess&) { RefreshActiveState(); }
    void OnToTop(const FavoritesBtnSrotingOrderToTopEvent&);
    void OnToNormal(const FavoritesBtnSrotingOrderToNormalEvent&);
    void OnGetPos(const GetFavoritesBtnPosEvent& event);
    void OnLanded(const FavoritesBtnScaleAnimationEvent&);

    engine::Ref<engine::Template> fx; ///< sparks of a landing
    engine::Ref<engine::Object> fx_father;
    bool m_isCanShow = false; ///< stays true
};

} // namespace vistoro
