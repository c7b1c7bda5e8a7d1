#pragma once

#include "core/GameTypes.h"
#include "core/ViewBase.h"
#include "engine/types/Curve.h"

#include <string>

namespace engine {
class Animator;
class Image;
class Sprite;
} // namespace engine

namespace vistoro {

class LevelItem;

/// A pass that its map's card doesn't show yet.
struct PassLevelFlyEffectViewData {
    /// With what the player's record says now.
    static PassLevelFlyEffectViewData Of(const std::string& mapId, EMainType eMain, ELevelType levelType);

    std::string mapId;
    int passMainCount = 0, passMatchCount = 0; ///< this pass included
    bool isPassMain = false; ///< a Find-it pass
    EMainType eMain = EMainType::Free;

    int PassMainCountBefore() const { return passMainCount - (isPassMain ? 1 : 0); }
    int PassMatchCountBefore() const { return passMatchCount - (isPassMain ? 0 : 1); }
    /// The first one: it opens the map's Match level, and among free maps the next map.
    bool IsNextUnlock() const { return isPassMain && passMainCount == 1; }
    bool IsGetCoinChance() const; ///< it has opened the map's coin level
};

/// Back home a badge flies to the card of the map that was passed, which only then counts it, and
/// shows what the pass has opened. Until then nothing else can be touched.
class PassLevelFlyEffectView : public ViewBase {
public:
    static void Describe(engine::Type<PassLevelFlyEffectView>& type);

    static void Queue(const PassLevelFlyEffectViewData& data); ///< it comes when home is ready for it
    static void ScrollToCard(const PassLevelFlyEffectViewData& data); ///< before that; it fills the cards anew

    struct Cards {
        engine::Ref<LevelItem> passed;
        engine::Ref<LevelItem> next; ///< the one that this pass opens; may be none
        bool hasMatch = false; ///< the passed map has a Match level
    };
    /// Puts the cards back to before the pass, as far as they are in sight.
    static Cards ResetUI(const PassLevelFlyEffectViewData& data);

    std::string ClassName() const override { return "PassLevelFlyEffectView"; }
    std::string ViewName() const override { return "pass_level_fly_effect"; }
    EViewLayer ViewLayer() const override { return EViewLayer::TipLayer; }
    EViewShow ViewShow() const override { return EViewShow::None; }
    EViewClose ViewClose() const override { return EViewClose::None; }

    void OnShow(const ViewDatas& datas) override; ///< with `PassLevelFlyEffectViewData`
    void Back() override { }

private:
    engine::Task<> Play();
    engine::Task<> Fly(engine::Vector3 goal);
    double ShowPass(const Cards& cards) const;

    engine::Ref<engine::Sprite> finditSprite, matchSprite;
    engine::Ref<engine::Object> moveObject; ///< the badge
    engine::Ref<engine::Image> moveImage; ///< the sign on it
    engine::Ref<engine::Animator> animator; ///< brings it in
    engine::Ref<engine::Object> flyEffect, effect2; ///< while it flies, where it lands
    engine::Curve animationCurve; ///< of the flight

    PassLevelFlyEffectViewData data;
};

} // namespace vistoro
