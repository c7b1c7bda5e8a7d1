#include "sdk/DeviceUtil.h"

#include "engine/app/Log.h"
#include "engine/device/Device.h"
#include "engine/types/Format.h"
#include "sdk/TalvoSettings.h"
#include "sdk/ZPVConfig.h"

namespace Talvo {

void DeviceUtil::GetDeviceInfo()
{
    const engine::DeviceFacts& device = engine::Device::Facts();
    ZPVConfig::DeviceFacts& facts = ZPVConfig::Facts();
    facts.ZPV_PACKAGE_NAME = TalvoSettings::Instance().GameIdentifier;
    facts.ZPV_APP_VERSION = device.appVersion;
    facts.ZPV_BRAND = device.brand;
    facts.ZPV_MODEL = device.model;
    facts.ZPV_LANGUAGE = device.language;
    facts.ZPV_LOCALE = device.language + "_" + device.region;
    facts.ZPV_COUNTRY_CODE = device.region;
    facts.ZPV_TIMEZONE = device.timeZone;
    engine::Log::Info(engine::Format("{} {}, {} {}, {}, {}", facts.ZPV_PACKAGE_NAME, facts.ZPV_APP_VERSION,
        facts.ZPV_BRAND, facts.ZPV_MODEL, facts.ZPV_LOCALE, facts.ZPV_TIMEZONE));
}

std::string AndroidSystemPropertiesHelper::GetPropValue(const std::string& key)
{
    return engine::Device::SystemProperty(key);
}

} // namespace Talvo
