#include "sdk/AdNetworkSettings.h"

#include "engine/types/Type.h"

namespace Talvo {

void AmazonPlatformSetting::Describe(engine::Type<AmazonPlatformSetting>& type)
{
    type.Field("appID", &AmazonPlatformSetting::appID);
    type.Field("bannerSlotID", &AmazonPlatformSetting::bannerSlotID);
    type.Field("interSlotID", &AmazonPlatformSetting::interSlotID);
    type.Field("rewardSlotID", &AmazonPlatformSetting::rewardSlotID);
}

void AmazonSetting::Describe(engine::Type<AmazonSetting>& type)
{
    type.Field("Enable", &AmazonSetting::Enable);
    type.Field("Android", &AmazonSetting::Android);
    type.Field("iOS", &AmazonSetting::iOS);
}

void MolocoPlatformSetting::Describe(engine::Type<MolocoPlatformSetting>& type)
{
    type.Field("bannerTestUnitID", &MolocoPlatformSetting::bannerTestUnitID);
    type.Field("interTestUnitID", &MolocoPlatformSetting::interTestUnitID);
    type.Field("rewardTestUnitID", &MolocoPlatformSetting::rewardTestUnitID);
}

void MolocoSetting::Describe(engine::Type<MolocoSetting>& type)
{
    type.Field("Enable", &MolocoSetting::Enable);
    type.Field("Android", &MolocoSetting::Android);
    type.Field("iOS", &MolocoSetting::iOS);
}

void PubmaticPlatformSetting::Describe(engine::Type<PubmaticPlatformSetting>& type)
{
    type.Field("storeUrl", &PubmaticPlatformSetting::storeUrl);
    type.Field("bannerUnitID", &PubmaticPlatformSetting::bannerUnitID);
    type.Field("interUnitID", &PubmaticPlatformSetting::interUnitID);
    type.Field("rewardUnitID", &PubmaticPlatformSetting::rewardUnitID);
}

void PubmaticSetting::Describe(engine::Type<PubmaticSetting>& type)
{
    type.Field("Enable", &PubmaticSetting::Enable);
    type.Field("Android", &PubmaticSetting::Android);
    type.Field("iOS", &PubmaticSetting::iOS);
}

void AdChannelUnitIds::Describe(engine::Type<AdChannelUnitIds>& type)
{
    type.Field("bannerUnitID", &AdChannelUnitIds::bannerUnitID);
    type.Field("interUnitID", &AdChannelUnitIds::interUnitID);
    type.Field("rewardUnitID", &AdChannelUnitIds::rewardUnitID);
}

void AdChannelSettings::Describe(engine::Type<AdChannelSettings>& type)
{
    type.Field("Android", &AdChannelSettings::Android);
    type.Field("iOS", &AdChannelSettings::iOS);
}

} // namespace Talvo
