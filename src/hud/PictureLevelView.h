#pragma once

#include "hud/TreasureItemsBarUI.h"
#include "level/LevelViewBase.h"
#include "level/QueueTaskManager.h"

#include <memory>

namespace engine {
class ObjectPool;
} // namespace engine

namespace vistoro {

class ClickedSuccess;
class ClickedSuccessLabel;
class CollectTip;
class LevelBanner;
class LevelProgressItem_Horizontal;
class MagnifiersProp;
class MapLevelBase;
class MoveEffect;
struct GameQuitEvent;

/// What the screens of Find-it and Match levels share: the progress above, below it the banner
/// with a bar of what is to be found, the magnifier, the pause, and finds that fly to their
/// entries. Their templates stand on `Level/PictureScreen`.
class PictureLevelView : public LevelViewBase {
public:
    static void Describe(engine::Type<PictureLevelView>& type);

    engine::Ref<engine::RectTransform> CollectedTransform() const override;
    engine::Ref<engine::Object> MagnifierButton() const override;
    engine::Ref<engine::Object> CompassButton() const override;
    engine::Ref<engine::Object> RadarButton() const override;
    /// The bar's entries, for lessons that point at one.
    const engine::Ref<TreasureItemsBarUI>& Bar() const { return treasureItemsBarUI; }
    const engine::Ref<CollectTip>& Tip() const { return collectTip; } ///< the bubble over an entry

    void ShowLabel(const FoundThing& thing) override;
    bool ShowsProgressAt(const engine::Vector2& pixel) const override;
    void SetDisableADButton(bool isInteractable) override;
    void UpBanner() override;
    void DownBanner() override;

    // Buttons.

    void OnPause(); ///< also the back key
    void OnStore();

    void OnInitView() override;
    bool IsOver() const override;
    void OnShow(const ViewDatas& datas) override;
    void Back() override;

protected:
    using Entry = TreasureItemsBarUI::Entry;

    virtual void InstanceItems() = 0; ///< the banner has risen: the bar is filled
    void ShowBar(const std::vector<std::string>& names); ///< with their pictures, the first ones fly in
    void OnButtonClick(const Entry& entry); ///< names the thing
    /// The quarters of the picture that the name comes with; empty: the name alone.
    virtual std::vector<int> HintedAreas(const std::string&) const { return {}; }

    void ShowTitle();
    virtual std::string Title() const; ///< the map's name
    void ShowProgress(int found, int needed);
    /// The thing's picture flies to its entry, or to the progress while the banner is down.
    /// `arrived` runs then. Returns the seconds until it does.
    double FlyToEntry(const Entry& entry, const engine::Vector2& from, engine::Action arrived);
    bool IsBannerUp() const;

    /// What the button in the corner opens: there the player decides to stay or to leave.
    virtual const engine::TypeInfo& PauseView() const;
    virtual bool MayLeave() const { return true; }
    virtual void ReportExit() const; ///< the player leaves before the end; for analytics

private:
    MapLevelBase& Map() const;
    void OnGameQuit(const GameQuitEvent&);
    void Leave();

    engine::Ref<LevelBanner> banner;
    engine::Ref<TreasureItemsBarUI> treasureItemsBarUI;
    engine::Ref<LevelProgressItem_Horizontal> _levelProgressItem;
    engine::Ref<ClickedSuccessLabel> _clickedSuccessLabel;
    engine::Ref<engine::ObjectPool> _ClickedSuccessPool;
    engine::Ref<engine::Template> clickedSuccess;
    engine::Ref<engine::Object> onInitFlyCurveControlPoint; // the first entries fly in from here
    engine::Ref<engine::Label> _mapName;
    engine::Ref<MagnifiersProp> magnifiersProp;
    engine::Ref<CollectTip> collectTip;
    engine::Ref<MoveEffect> _moveEffect;

    std::unique_ptr<QueueLock> popupsWait; ///< until the next find lands; in a quick row they come in between
};

} // namespace vistoro
