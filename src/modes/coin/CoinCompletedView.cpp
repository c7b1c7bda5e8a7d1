#include "modes/coin/CoinCompletedView.h"

#include "core/ILUtil.h"
#include "core/MusicManager.h"
#include "core/ScreenNamed.h"
#include "core/TextTools.h"
#include "core/ViewAttribute.h"
#include "core/ViewMgr.h"
#include "engine/anim/Tween.h"
#include "engine/text/Label.h"
#include "engine/text/LocalizedLabel.h"
#include "engine/types/Type.h"
#include "engine/ui/CanvasGroup.h"
#include "hud/LevelEndBackView.h"
#include "level/LevelManager.h"
#include "modes/coin/MapLevelCoin.h"
#include "store/ADExtension.h"
#include "widgets/CoinBar.h"
#include "widgets/CurveUtil.h"

namespace vistoro {

namespace {

constexpr float SmallPile = 0.3f; // scale
constexpr float ShrinkSeconds = 0.2f, FlightSeconds = 0.7f;

} // namespace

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
    AddCloseAction({ this, &CoinCompletedView::GoHome }); // it fades in front of its backdrop, not of the home screen
    const auto payment = datas.Get<MapLevelCoin::Payment>(0);
    won = payment.won;
    engine::LocalizedLabel::Write(title, [] {
        return Line({ ILUtil::Translate("bonus_mode"), " ", ILUtil::Translate("complete_text") });
    });
    coinNum->SetText("x" + std::to_string(won));
    for (const auto& part : { light, coinTransform, engine::Ref<engine::Object>(&coinNum->GetObject()) }) {
        part->SetActive(won > 0);
    }
    if (won == 0) {
        button->FindComponent<engine::LocalizedLabel>()->SetKey("ok");
    }
    coinBar->SetCoinText(payment.before);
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
    engine::ScaleTo(coinTransform, SmallPile, ShrinkSeconds).OnComplete({ this, &CoinCompletedView::FlyCoins });
}

void CoinCompletedView::FlyCoins()
{
    const auto land = [this] {
        coinTransform->SetActive(false);
        coinBar->TakeIn(won, { this, &CoinCompletedView::CloseSelf });
    };
    CurveUtil::CurveFly(coinTransform->GetTransform(), coinBar->LandingPlace(), FlightSeconds, { this, land });
}

void CoinCompletedView::GoHome()
{
    ViewMgr::Instance()->CloseView<LevelEndBackView>();
    ViewMgr::Instance()->ShowView(ScreenNamed("BackgroundView"));
    ADExtension::TryShowInterstitialViewAD({});
}

} // namespace vistoro
