#include "modes/coin/CoinGameExitView.h"

#include "core/ILUtil.h"
#include "core/TextTools.h"
#include "core/ViewAttribute.h"
#include "engine/text/Label.h"
#include "engine/types/Type.h"
#include "modes/coin/CoinLevelView.h"
#include "modes/coin/MapLevelCoin.h"

namespace vistoro {

void CoinGameExitView::Describe(engine::Type<CoinGameExitView>& type)
{
    type.Base<ExitView>();
    type.Attribute(ViewAttribute("Views/CoinGameExitView"));
    type.Field("desc", &CoinGameExitView::desc);
    type.Field("coinNum", &CoinGameExitView::coinNum);
}

void CoinGameExitView::OnShow(const ViewDatas& datas)
{
    ExitView::OnShow(datas);
    const engine::Ref<CoinLevelView> level = CoinLevelView::Running();
    const int won = level ? level->Level().FindCoinAmount() : 0;
    coinNum->GetObject().SetActive(won > 0);
    coinNum->SetText("x" + std::to_string(won));
    if (won == 0) {
        desc->SetText(ILUtil::Translate("bonus_exit_reward0"));
    } else if (won == 1) {
        desc->SetText(Replace(ILUtil::Translate("bonus_exit_reward1"), "1", Emphasis(won)));
    } else {
        desc->SetText(Replace(ILUtil::Translate("bonus_exit_reward"), "{0}", Emphasis(won)));
    }
}

void CoinGameExitView::OnYes()
{
    CloseSelf();
    if (const engine::Ref<CoinLevelView> level = CoinLevelView::Running()) {
        level->End();
    }
}

} // namespace vistoro
