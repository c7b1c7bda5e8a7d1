#include "store/ADExtension.h"

#include "core/ViewMgr.h"
#include "data/InterstitialConfig.h"
#include "sdk/TalvoSDK.h"
#include "sdk/outside/AdsMediation.h"
#include "sdk/runtime/ads/ADServiceBase.h"
#include "store/ads/ADLoadingView.h"
#include "store/ads/ADTipView.h"

namespace vistoro {

using Talvo::TalvoSDK;

bool ADExtension::ServesFilms()
{
    return TalvoSDK::IsAdsReady() && (TalvoSDK::IsRewardAdReady() || Talvo::ADServiceBase::IsNetworkEnabled());
}

void ADExtension::ShowADLoadingView(
    const std::string& category, const engine::Action& reward, const engine::Action& closed)
{
    const auto hand = [=](const engine::Ref<ADLoadingView>& view) { view->SetData(category, reward, closed); };
    ViewMgr::Instance()->ShowView<ADLoadingView>({ .opened = hand, .failed = closed });
}

bool ADExtension::TryShowInterstitialViewAD(const engine::Action& closed, const engine::Action& dismissed)
{
    if (InterstitialConfig::IsRemoveInter() || !TalvoSDK::IsInterstitialAdReady()) {
        return false;
    }
    ViewMgr& views = *ViewMgr::Instance();
    if (!views.ViewIsLoading(engine::TypeOf<ADTipView>()) && !views.IsViewShow<ADTipView>()) { // else a second tap
        views.ShowView<ADTipView>({ .data = ViewDatas::Of(dismissed), .closed = closed });
    }
    return true;
}

void ADExtension::ShowInterstitialBefore(const engine::Action& next)
{
    if (!TryShowInterstitialViewAD(next)) {
        next();
    }
}

void ADExtension::DestroyBanner()
{
    Talvo::AdsMediation::Current().DestroyBanner(Talvo::ADServiceBase::GetBannerID());
}

} // namespace vistoro
