#include "modes/coin/CoinCompletedView.h"

#include "core/EventMgr.h"
#include "core/MusicManager.h"
#include "core/ScreenNamed.h"
#include "core/ViewAttribute.h"
#include "core/ViewMgr.h"
#include "engine/text/Label.h"
#include "engine/text/LocalizedLabel.h"
#include "engine/types/Type.h"
#include "engine/ui/CanvasGroup.h"
#include "hud/LevelEndBackView.h"
#include "level/LevelManager.h"
#include "modes/coin/MapLevelCoin.h"
#include "store/ADExtension.h"
#include "widgets/CoinBar.h"

namespace vistoro {

void CoinCompletedView::Describe(engine::Type<CoinCompletedView>& type)
{
    type.Base<ViewBase>();
    type.Attribute(ViewAttribute("Views/CoinCompletedView"));
    type.Field("coinTransform", &CoinCompletedView::coinTransform);
    type.Field("button", &CoinCompletedView::button);
    type.Field("light", &CoinCompletedView::light);
    type.Field("title", &CoinCompletedView::title);
    type.Field("coinNum", &CoinCompletedView::coinNum);
    type.Field("coinBar", &CoinCompletedView::coinBar);
    type.Operation("OnCollect", &CoinCompletedView::OnCollect);
}

void CoinCompletedView::OnShow(const ViewDatas& datas)
{
    ViewBase::OnShow(datas);
    const auto payment = datas.Get<MapLevelCoin::Payment>(0);
    before = payment.before;
    won = payment.won;
    title->SetKey(won > 0 ? "coin.complete" : "bonus_mode");
    coinNum->SetText("x" + std::to_string(won));
    for (const auto& part : { light, coinTransform, engine::Ref<engine::Object>(&coinNum->GetObject()) }) {
        part->SetActive(won > 0);
    }
    if (won == 0) {
        button->FindComponent<engine::LocalizedLabel>()->SetKey("ok");
    }
    coinBar->SetCoinText(before);
    MusicManager::Instance()->PlayEffectMusic(ESoundType::Success);
    LevelManager::Instance()->UnLoadCurrentLevelAndUi();
}

void CoinCompletedView::OnCollect()
{
    ViewCanvasGroup()->SetInteractable(false);
    if (won == 0) {
        CloseSelf();
        return;
    }
    button->SetActive(false);
    light->SetActive(false);
    coinNum->GetObject().SetActive(false);
    coinBar->ShowAnimation(
        coinTransform->GetTransform().Position(), before, won, { this, &CoinCompletedView::CloseSelf });
}

void CoinCompletedView::OnClose()
{
    ViewBase::OnClose();
    ViewMgr::Instance()->CloseView<LevelEndBackView>();
    ViewMgr::Instance()->ShowView(ScreenNamed("BackgroundView"));
    ADExtension::TryShowInterstitialViewAD({});
}

} // namespace vistoro
