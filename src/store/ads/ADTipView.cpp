#include "store/ads/ADTipView.h"

#include "core/ViewAttribute.h"
#include "data/GameGlobalData.h"
#include "data/InterstitialConfig.h"
#include "engine/types/Type.h"
#include "level/GameTouchManager.h"
#include "level/LevelManager.h"
#include "services/analytics/EventForms.h"
#include "store/ads/ADWait.h"
#include "widgets/RotateSelf.h"

namespace vistoro {

namespace {

constexpr double ShownTime = 1; // seconds

} // namespace

void ADTipView::Describe(engine::Type<ADTipView>& type)
{
    type.Base<ViewBase>();
    type.Attribute(ViewAttribute("Views/ADTipView", true));
    type.Field("rotateSelf", &ADTipView::rotateSelf);
}

std::string ADTipView::GetInterstitialADCategory()
{
    const LevelManager& levels = *LevelManager::Instance();
    const bool isPremium = levels.CurrentEMainType() == EMainType::Advanced;
    switch (levels.currentGameType) {
    case GameType::FindIt:
        return isPremium ? "pre_main" : "main";
    case GameType::Match:
        return isPremium ? "pre_match" : "match";
    case GameType::Challenge:
        return "challenges_" + event_forms::NameOf(levels.CurrentPlace().challenge);
    case GameType::Events:
        return "daily_events";
    case GameType::Coin:
        return isPremium ? "pre_bonus" : "coins";
    case GameType::WhereIs:
        return "tobble";
    case GameType::None:
        break;
    }
    return {};
}

void ADTipView::OnShow(const ViewDatas& datas)
{
    if (InterstitialConfig::IsRemoveInter()) { // the player has bought them off while it waited for its turn
        CloseSelf();
        return;
    }
    dismissAction = datas.Get<engine::Action>(0);
    rotateSelf->SetRotate(true);
    GameTouchManager::Instance()->StopTouch();
    StartRoutine(ShowAdSoon());
}

engine::Task<> ADTipView::ShowAdSoon()
{
    co_await engine::Seconds(ShownTime);
    const std::string category = GetInterstitialADCategory();
    GameGlobalData::LocalData().SetHaveSeeInterAD(true);
    CloseSelf(); // the queue goes on, and the ad is counted
    ADWait::Instance()->ShowInterstitial(category, dismissAction);
}

void ADTipView::OnClose()
{
    rotateSelf->SetRotate(false);
    GameTouchManager::Instance()->StartTouch();
}

} // namespace vistoro
