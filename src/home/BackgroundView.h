#pragma once

#include "core/ViewBase.h"
#include "engine/types/DateTime.h"

#include <map>
#include <optional>
#include <vector>

namespace engine {
class Button;
class Label;
class ScrollView;
class Selectable;
class Toggle;
} // namespace engine

namespace vistoro {

class CoinLabelView;
class LevelItem;
class ViewFragment;
struct CreateLevelItemEvent;
struct EventChangeLanguage;
struct EventSubscriptionRead;
struct GameQuitEvent;
struct OnPassFinditModEvent;
struct OnPassMatchModEvent;
struct OnRestoreSuccess;
struct UpdateBannerHeightEvent;
struct ViewChange;

/// The tabs of the home screen, from left to right.
enum class EToggleViewType {
    Store = 0,
    Advanced = 1, ///< premium maps
    Home = 2, ///< free maps
    Challenges = 3,
    Events = 4,
};

/// One tab: its button, and the page that it leads to.
struct ToggleView {
    static void Describe(engine::Type<ToggleView>& type);

    EToggleViewType ToggleViewType {};
    engine::Ref<engine::Toggle> Toggle;
    engine::Ref<::vistoro::ViewFragment> ViewFragment;
    engine::Ref<engine::Label> Text;
    engine::Ref<engine::Selectable> Selectable; ///< its look marks the current tab
};

/// The home screen: five pages side by side on a strip that slides to the chosen one.
/// Every level returns here.
class BackgroundView : public ViewBase {
public:
    static void Describe(engine::Type<BackgroundView>& type);

    float screenViewWidth = 0; ///< of each page, canvas units

    void ShowFragmentView(EToggleViewType type);
    EToggleViewType ThisPage() const; ///< the current tab
    void RefreshView();
    /// The player has just passed a map and is led to the next one. Nothing else invites them now.
    static bool ComesFromPass();
    static void SetComesFromPass(bool value); ///< the home screen may not be there yet
    static void ReturnTo(const std::string& freeMap); ///< after its level, the player finds its card
    void OnCollectButton(); ///< the album of cards
    /// The card that shows this map now; none when it isn't in sight.
    engine::Ref<LevelItem> GetLevelItem(const std::string& mapId) const;

    std::string ClassName() const override { return {}; }
    std::string ViewName() const override { return {}; }
    EViewLayer ViewLayer() const override { return EViewLayer::BackgroundLayer; }
    EViewShow ViewShow() const override { return EViewShow::None; }
    EViewClose ViewClose() const override { return EViewClose::None; }
    bool DontDestroy() const override { return true; }

    void OnInitView() override;
    void OnShow(const ViewDatas& datas) override;
    void OnClose() override;
    void Back() override; ///< asks before the game ends

private:
    ToggleView* Current();
    void SlideTo(std::size_t tab);
    float PlaceOf(std::size_t tab) const;
    void TakeTouchesWhenNear();
    void HideOtherPages();
    void MarkTab();
    void RefreshHeader(); ///< what belongs to some tabs only
    void RefreshRedPoints(); ///< the dots that say "something new"
    void ShowNewDay();
    void PayForgotten();
    void OnBuyCoins();
    void OpenSettings();
    void OfferNoAds();
    void OfferPopups();
    void OfferDaily();
    void Offer(const std::vector<const engine::TypeInfo*>& popups); ///< the first of them that may show
    void OnPassFinditMod(const OnPassFinditModEvent&) { isLevelPassed = true; }
    void OnPassMatchMod(const OnPassMatchModEvent&) { isLevelPassed = true; }
    void OnGameQuit(const GameQuitEvent&) { isLevelLeft = true; }
    void OnRestored(const OnRestoreSuccess&) { RefreshRedPoints(); }
    void OnAdsChanged(const UpdateBannerHeightEvent&) { RefreshHeader(); }
    void OnSubscriptionRead(const EventSubscriptionRead& event);
    void OnChangeLanguage(const EventChangeLanguage&);
    void OnViewChange(const ViewChange& event);
    void OnCreateLevelItem(const CreateLevelItemEvent& event);

    std::vector<ToggleView> ToggleViews;
    engine::Ref<engine::ScrollView> _centerScrollRect;
    engine::Ref<CoinLabelView> _coinLabel;
    engine::Ref<engine::Button> _topBtnSetting;
    engine::Ref<engine::Button> _topBtnNoAD; // there while the player sees ads
    engine::Ref<engine::Object> _favorites; // where the button to the finished pictures is
    engine::Ref<engine::Object> collectButton, collectRedPoint; // of the album of cards
    engine::Ref<engine::Object> storeRedPoint, _redChallenge, _redEvent; // on the tabs
    engine::Color _colorSelect, _colorNoSelect; // of the tabs' names
    std::optional<std::size_t> showToggleView; // the current tab's place in `ToggleViews`
    float _toggleValue = 0; // the way from one page to the next, as a part of the strip's
    engine::DateTime shownDay; // of events
    bool isLevelPassed = false, isLevelLeft = false; // since the last show
    bool once = false; // the first `ViewChange` has come
    std::map<std::string, engine::Ref<LevelItem>> showLevelItems; // the card that was filled with each map last
};

} // namespace vistoro
