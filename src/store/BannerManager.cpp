#include "store/BannerManager.h"

#include "data/InterstitialConfig.h"
#include "engine/device/Device.h"
#include "engine/types/Type.h"
#include "widgets/AdapterSafeArea.h"

namespace vistoro {

namespace {

constexpr float HeightInEditor = 172; // pixels

} // namespace

void BannerManager::Describe(engine::Type<BannerManager>& type)
{
    type.Base<ComponentSingletonBase>();
    type.Attribute(ComponentSingletonAttribute(EComponentSingletonType::ExitsInScene));
}

void BannerManager::OnCreate()
{
    AdapterBannerSafeArea::SetMeasure(&BannerManager::GetBannerHeight);
}

float BannerManager::GetBannerHeight()
{
    if (InterstitialConfig::IsRemoveBanner()) {
        return 0;
    }
    return engine::Device::Facts().isInEditor ? HeightInEditor : 0; // no ads are served, so no room is lost to them
}

} // namespace vistoro
