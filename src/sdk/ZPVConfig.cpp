#include "sdk/ZPVConfig.h"

#include "engine/app/App.h"
#include "engine/device/Device.h"
#include "engine/storage/Preferences.h"

namespace Talvo {

using engine::Preferences;

std::string ZPVConfig::ZPV_UID()
{
    return Preferences::GetText("ZPV_UID");
}

void ZPVConfig::Set_ZPV_UID(const std::string& value)
{
    Preferences::SetText("ZPV_UID", value);
}

std::string ZPVConfig::ZPV_DEVICE_ID()
{
    return Preferences::GetText("SavedDeviceId", engine::Device::Identifier());
}

ZPVConfig::DeviceFacts& ZPVConfig::Facts()
{
    return engine::PerRun<DeviceFacts>();
}

} // namespace Talvo
