#include "store/NoAdsName.h"

#include "data/GameConfig.h"
#include "data/InterstitialConfig.h"
#include "engine/text/LocalizedLabel.h"
#include "engine/types/Type.h"
#include "services/FirebaseUtil.h"

namespace vistoro {

void NoAdsName::Describe(engine::Type<NoAdsName>& type)
{
    type.Base<Component>();
}

std::string NoAdsName::Key()
{
    return GameConfig::GetConfig<InterstitialConfig>()->enable_remove_banner ? "iap/remove_ad_all" : "iap/remove_ad";
}

void NoAdsName::OnCreate()
{
    FirebaseUtil::OnFetchRemoteSuccess().Add({ this, &NoAdsName::Show });
    Show();
}

void NoAdsName::Show()
{
    GetComponent<engine::LocalizedLabel>()->SetKey(Key());
}

} // namespace vistoro
