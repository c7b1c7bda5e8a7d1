#include "modes/coin/CoinLevelView.h"

#include "core/ILUtil.h"
#include "core/TextTools.h"
#include "core/ViewAttribute.h"
#include "core/ViewMgr.h"
#include "data/AllConfigManager.h"
#include "data/CoinRemoteConfig.h"
#include "data/GameConfig.h"
#include "engine/text/Label.h"
#include "engine/types/Type.h"
#include "hud/LevelClock.h"
#include "hud/LevelEndBackView.h"
#include "modes/coin/CoinCompletedView.h"
#include "modes/coin/CoinGameExitView.h"
#include "modes/coin/CoinLevelAndUI.h"
#include "modes/coin/CoinLevelTip.h"
#include "modes/coin/CoinTimeOutView.h"

namespace vistoro {

void CoinLevelView::Describe(engine::Type<CoinLevelView>& type)
{
    type.Base<TimedLevelView>();
    type.Attribute(ViewAttribute("Views/CoinLevelView"));
}

engine::Ref<CoinLevelView> CoinLevelView::Running()
{
    return dynamic_cast<CoinLevelView*>(Current().Get());
}

MapLevelCoin& CoinLevelView::Level() const
{
    return *dynamic_cast<CoinLevelAndUI&>(*Shell()).MapLevel();
}

int CoinLevelView::LevelTime()
{
    return GameConfig::GetConfig<CoinRemoteConfig>()->coin_level_time;
}

void CoinLevelView::OnShow(const ViewDatas& datas)
{
    TimedLevelView::OnShow(datas);
    const std::string map = AllConfigManager::NormalAndPremiumConfige()->GetLevelNameText(Level().MapID());
    levelNameText->SetText(Line({ ILUtil::Translate("bonus_mode"), " - ", map }));
    BeginClock(static_cast<float>(LevelTime()));
    SetCompletemapText();
    ViewMgr::Instance()->ShowView<CoinLevelTip>();
}

void CoinLevelView::SetCompletemapText()
{
    ShowCount(Level().FindCoinAmount(), Level().AllCoinAmount());
}

void CoinLevelView::RefreshItems(const std::string& name, const engine::Vector2& place, engine::Action success, bool)
{
    ShowEffect(Level().GetThumbnailSprite(name), place);
    success();
}

void CoinLevelView::OnTimeOut()
{
    ViewMgr::Instance()->ShowView<CoinTimeOutView>();
}

const engine::TypeInfo& CoinLevelView::ExitView() const
{
    return engine::TypeOf<CoinGameExitView>();
}

void CoinLevelView::End()
{
    const auto payment = Level().Settle();
    if (!payment) {
        return;
    }
    Clock()->PauseTime();
    LevelEndBackView::Cover(
        [won = *payment] { ViewMgr::Instance()->ShowView<CoinCompletedView>({ .data = ViewDatas::Of(won) }); });
}

} // namespace vistoro
