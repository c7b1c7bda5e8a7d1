#include "modes/coin/CoinTimeOutView.h"

#include "core/MusicManager.h"
#include "core/ViewAttribute.h"
#include "data/AllConfigManager.h"
#include "engine/text/Label.h"
#include "engine/text/LocalizedLabel.h"
#include "engine/types/Format.h"
#include "engine/types/Type.h"
#include "hud/LevelClock.h"
#include "modes/coin/CoinLevelView.h"
#include "modes/coin/MapLevelCoin.h"
#include "props/HourglassesProp.h"
#include "services/FirebaseUtil.h"

namespace vistoro {

void CoinTimeOutView::Describe(engine::Type<CoinTimeOutView>& type)
{
    type.Base<ViewBase>();
    type.Attribute(ViewAttribute("Views/CoinTimeOutView"));
    type.Field("title", &CoinTimeOutView::title);
    type.Field("coinNum", &CoinTimeOutView::coinNum);
    type.Field("ending", &CoinTimeOutView::ending);
    type.Field("addTimeText", &CoinTimeOutView::addTimeText);
    type.Field("hourglasses", &CoinTimeOutView::hourglasses);
    type.Operation("OnHourglass", &CoinTimeOutView::OnHourglass);
    type.Operation("OnMissOut", &CoinTimeOutView::OnMissOut);
}

void CoinTimeOutView::OnInitView()
{
    hourglasses->InitPropPanel();
}

void CoinTimeOutView::OnShow(const ViewDatas& datas)
{
    ViewBase::OnShow(datas);
    SwallowFirstTaps(WhileTapping);
    MusicManager::Instance()->PlayEffectMusic(ESoundType::CountDownFail);
    addTimeText->SetText(engine::Format("+{0} s", FirebaseUtil::HourglassAddTime()));
    if (const engine::Ref<CoinLevelView> level = CoinLevelView::Running()) {
        title->SetText(AllConfigManager::NormalAndPremiumConfige()->GetLevelNameText(level->Level().MapID()));
        const int coins = level->Level().FindCoinAmount();
        coinNum->SetText("x" + std::to_string(coins));
        ending->SetKey(coins > 0 ? "coin.take" : "pause.quit");
    }
}

void CoinTimeOutView::OnHourglass()
{
    const engine::Ref<CoinLevelView> level = CoinLevelView::Running();
    if (level && !PlayAniamtion() && hourglasses->Use()) {
        ++level->Level().revive;
        level->Clock()->AddTime();
        CloseSelf();
    }
}

void CoinTimeOutView::OnMissOut()
{
    if (const engine::Ref<CoinLevelView> level = CoinLevelView::Running()) {
        level->End();
    }
    CloseSelf();
}

} // namespace vistoro
