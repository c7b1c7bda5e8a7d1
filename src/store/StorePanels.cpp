#include "store/StorePanels.h"

#include "engine/anim/Tween.h"
#include "engine/text/Label.h"
#include "engine/text/LocalizedLabel.h"
#include "engine/types/Type.h"
#include "engine/ui/CanvasGroup.h"
#include "services/IAPDefine.h"
#include "services/TalvoSDKService.h"
#include "store/ILConsts.h"
#include "store/NoAdsName.h"
#include "store/StoreDoor.h"

namespace vistoro {

namespace {

constexpr float ExplanationStays = 2, ExplanationFades = 0.5f; // seconds

} // namespace

void StoreSubscriptionPanel::Describe(engine::Type<StoreSubscriptionPanel>& type)
{
    type.Base<Component>();
    type.Field("description", &StoreSubscriptionPanel::description);
    type.Operation("OnSubscribeBtnClick", &StoreSubscriptionPanel::OnSubscribeBtnClick);
}

void StoreSubscriptionPanel::Init(std::string store, engine::Action action)
{
    category = std::move(store);
    bought = std::move(action);
}

void StoreSubscriptionPanel::ShowRefreshTxt()
{
    engine::LocalizedLabel::Write(description, &ILConsts::GetSubsBonusCoinText);
}

void StoreSubscriptionPanel::OnSubscribeBtnClick()
{
    const std::string before = TalvoSDKService::GetIAPCategory();
    TalvoSDKService::SetIAPCategory(category.starts_with("pre_") ? category.substr(4) : category);
    StoreDoor::OpenSubscription(category, bought, [before] { TalvoSDKService::SetIAPCategory(before); });
}

void StoreRemoveAdsPanel::Describe(engine::Type<StoreRemoveAdsPanel>& type)
{
    type.Base<Component>();
    type.Field("price", &StoreRemoveAdsPanel::price);
    type.Field("explanation", &StoreRemoveAdsPanel::explanation);
    type.Field("explanationText", &StoreRemoveAdsPanel::explanationText);
    type.Operation("OnBuyBtnClick", &StoreRemoveAdsPanel::OnBuyBtnClick);
    type.Operation("ExplainButtonClick", &StoreRemoveAdsPanel::ExplainButtonClick);
}

void StoreRemoveAdsPanel::Init(engine::Action action)
{
    bought = std::move(action);
    explanation->SetAlpha(0);
}

void StoreRemoveAdsPanel::ShowRefreshTxt()
{
    explanationText->SetKey(NoAdsName::ExplanationKey());
    price->SetText(TalvoSDKService::GetProductPriceString(IAPDefine::GetRemoveADName()));
}

void StoreRemoveAdsPanel::OnBuyBtnClick()
{
    StoreDoor::BuyNoAds(bought);
}

void StoreRemoveAdsPanel::ExplainButtonClick()
{
    engine::KillTweens(explanation);
    explanation->SetAlpha(1);
    engine::FadeTo(explanation, 0, ExplanationFades).SetDelay(ExplanationStays);
}

} // namespace vistoro
