/*
 * Gives the console buttons that open windows directly, without the play that leads to them.
 * `Describe` ties nearly all of them to an instance of the `Open` template, which closes the
 * console and shows the window. The guide for area tips is started by its own manager instead.
 */
#include "core/NoWifiPopupView.h"
#include "debug/Subjects.h"
#include "home/popups/ChallengePopup.h"
#include "home/popups/NewEventsPopupWindows.h"
#include "home/settings/LikeVistoroPopupView.h"
#include "modes/challenge/ChallengeGameExitView.h"
#include "modes/coin/CoinGameExitView.h"
#include "modes/events/LevelExitView.h"
#include "modes/match/MatchTutorialView.h"
#include "modes/whereis/WhereIsGameExitView.h"
#include "props/AreaTipManager.h"
#include "props/NewRadarExitTip.h"

namespace vistoro {

namespace {

/// Windows that are hard to meet, to look at.
struct PopupOptions {
    static void Describe(engine::Type<PopupOptions>& type)
    {
        // Puts each entry into the same group. The type of `open` also tells the compiler which
        // function `Open<View>` means.
        const auto add = [&type](const char* name, const char* label, void (PopupOptions::*open)()) {
            type.Operation(name, open).Category("弹窗").Label(label);
        };
        add("ShowEventPopShow", "显示每日挑战活动的弹窗", &PopupOptions::Open<NewEventsPopupWindows>);
        add("ShowLikeVistoroPopupView", "显示Facebook弹窗", &PopupOptions::Open<LikeVistoroPopupView>);
        add("ShowChallengePopup", "显示挑战弹窗", &PopupOptions::Open<ChallengePopup>);
        add("ShowAreaTipsGuide", "显示区域提示新手引导", &PopupOptions::ShowAreaTipsGuide);
        add("ShowMatchGuide", "显示Match模式第一次进入弹窗", &PopupOptions::Open<MatchTutorialView>);
        add("ShowNoWifi", "NoWifi", &PopupOptions::Open<NoWifiPopupView>);
        add("ShowChallengeExit", "挑战模式退出", &PopupOptions::Open<ChallengeGameExitView>);
        add("LevelExit", "关卡退出", &PopupOptions::Open<LevelExitView>);
        add("ShowWhereIsGameExitView", "WhereisGame", &PopupOptions::Open<WhereIsGameExitView>);
        add("ShowNewRadar", "主玩法雷达没用完退出弹窗", &PopupOptions::Open<NewRadarExitTip>);
        // Registered directly, since it has neither group nor label.
        type.Operation("ShowCoinExit", &PopupOptions::Open<CoinGameExitView>);
    }

    // `Operation` is given member functions without arguments, while `ShowOverGame` is a free
    // function with an optional one. This wraps it, and the window gets empty data.
    template <class View> void Open() { ShowOverGame<View>(); }
    void ShowAreaTipsGuide()
    {
        // `ShowOverGame` does this for the other windows; here no view is named, so it is done by
        // hand.
        engine::OptionsConsole::Hide();
        AreaTipManager::ShowAreaTipsGuide();
    }
};

} // namespace

void AddPopupOptions()
{
    AddOptions<PopupOptions>();
}

} // namespace vistoro
