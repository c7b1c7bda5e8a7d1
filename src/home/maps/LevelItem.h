#pragma once

#include "core/GameTypes.h"
#include "engine/scene/Component.h"
#include "engine/types/Callback.h"

#include <memory>
#include <string>

namespace engine {
class Animator;
class Button;
class CanvasGroup;
class Image;
class Label;
class RawImage;
class RectTransform;
class Slider;
class Sprite;
class Texture;
} // namespace engine

namespace vistoro {

class DiffusionEffect;
class MainLevel;
struct FreeLevelItemSelectedChangedEvent;
struct VipLevelItemSelectedChangedEvent;

/// The card of one map: its picture, its name, how far the player is, and the way in. A
/// list has few cards and fills them again and again while it scrolls, so everything that
/// arrives late asks first whether the card still shows that map.
///
/// What lies below the picture says what the map is now:
///
/// | the map | the card offers |
/// |---|---|
/// | opens in some days | a countdown, and a look ahead |
/// | waits for the one before it | a lock |
/// | is a premium map of others | its purchase |
/// | was never passed | the way straight into the Find-it level |
/// | was passed | a badge for each mode; the card opens the choice between them |
class LevelItem : public engine::Component {
public:
    static void Describe(engine::Type<LevelItem>& type);

    void SetItemData(int position, const std::string& map, EMainType kind); ///< `position` counts from 0
    void SetComingSoon(); ///< the place after the last map
    void Hide();

    const std::string& MapId() const { return mapId; }
    bool IsInit() const { return _isInit; } ///< shows a map

    // Where the badges of a passed map are; effects fly there.

    const engine::Ref<engine::RectTransform>& Main() const { return main; }
    const engine::Ref<engine::RectTransform>& Match() const { return match; }
    const engine::Ref<engine::RectTransform>& Coin() const { return coin; }
    const engine::Ref<::vistoro::DiffusionEffect>& DiffusionEffect() const { return diffusionEffect; }

    bool HasMatch() const; ///< the map has a Match level
    void ShowBadges(bool hasMatch, bool hasCoin); ///< beside that of the Find-it level

    // After a passed level. The source of these is `LevelItemAnimations.cpp`.

    void PlayAnimation1(engine::Action complete); ///< the badge of the Match level joins that of the Find-it level
    void PlayAnimation2(engine::Action complete); ///< that of the coin level joins both
    /// The lock springs open, and the map is the chosen one. `complete`: it can be played.
    void PlayUnLockAnimation(engine::Action complete);
    void RestUnlockUI(); ///< locked, as before that

    void OnCreate() override;

private:
    void ShowPicture(const engine::Ref<engine::Texture>& texture, const std::string& assetID);
    void PreDownload() const;

    void Refresh();
    bool IsOwned() const; ///< may be played, as far as the list goes
    void UpdateForeshow();
    void ShowOffer();
    bool IsChoice() const; ///< another map may be played in its place
    void ShowStyle();
    void ShowProgress();
    void ShowModes();
    void ShowSelection(const std::string& selectedMapId);

    void Select() const;
    void OnCard();
    void OnPlay();
    void ShowPage(bool waitsForTurn) const;
    void OnLock();
    void OnForeshow();
    void OnPurchase();

    void OnFreeSelected(const FreeLevelItemSelectedChangedEvent& event);
    void OnVipSelected(const VipLevelItemSelectedChangedEvent& event);

    void PlayBadge(const char* state, bool hasCoin, float seconds, engine::Action complete);
    engine::Task<> UnLock(engine::Action complete);

    engine::Ref<engine::CanvasGroup> _cgItemView, _thumbnailAndName, _comingSoon;
    engine::Ref<engine::Button> _btnLevelItem;
    engine::Ref<engine::RawImage> _rawImgThumbnail;
    engine::Ref<engine::Label> _txtLevelName, numberText;
    engine::Ref<engine::Object> _loading;
    engine::Ref<engine::Image> itemFrameImage; // around the map that was chosen last

    engine::Ref<engine::Object> _foreshow;
    engine::Ref<engine::Label> foreshowTimeText;
    engine::Ref<engine::Button> foreshowButton;

    engine::Ref<engine::Object> _lock;
    engine::Ref<engine::Button> lockButton;
    engine::Ref<engine::Animator> lockAnimator1;

    engine::Ref<engine::Object> _vip, off;
    engine::Ref<engine::Button> vipPurchaseButton;
    engine::Ref<engine::Label> offText;

    engine::Ref<engine::Object> mainType; // for maps with their Find-it level only
    engine::Ref<engine::Button> mainTypeButton;
    engine::Ref<engine::Slider> mainTypeProgress;
    engine::Ref<engine::Label> playText;

    engine::Ref<engine::Object> towType; // for passed maps
    engine::Ref<engine::RectTransform> main, match, coin;
    engine::Ref<engine::Image> mainTowTypeProgress, matchProgress;
    engine::Ref<engine::Label> mainPassCount, matchPassCount;
    engine::Ref<::vistoro::DiffusionEffect> diffusionEffect;
    engine::Ref<engine::Animator> animator;

    // Free maps and premium ones look a little different.
    engine::Ref<engine::Image> buttonImage, progressImage;
    engine::Ref<engine::Sprite> nomButtonSprite, vipButtonSprite, nomProgressSprite, vipProgressSprite;

    std::string mapId;
    std::shared_ptr<MainLevel> mainLevel; // none when no level list has the map
    int levelIndex = 0; // in the list
    EMainType eMainType = EMainType::Free;
    bool _isInit = false;
};

} // namespace vistoro
