#include "engine/device/Browser.h"

#include "engine/app/App.h"
#include "engine/app/Log.h"
#include "engine/async/MainThread.h"
#include "engine/device/Device.h"

#include <SDL_misc.h>

#include <algorithm>

namespace engine {

namespace {

struct BrowserState {
    std::vector<std::string> allowed, opened;
};

bool IsAllowed(const std::string& address)
{
    if (std::any_of(address.begin(), address.end(), [](unsigned char c) { return c <= ' ' || c == 127; })) {
        return false;
    }
    std::string scheme = address.substr(0, address.find(':') + 1);
    std::transform(scheme.begin(), scheme.end(), scheme.begin(), [](unsigned char c) { return std::tolower(c); });
    const auto& allowed = PerRun<BrowserState>().allowed;
    return scheme == "http:" || scheme == "https:" || scheme == "mailto:"
        || std::find(allowed.begin(), allowed.end(), address) != allowed.end();
}

} // namespace

bool Browser::Open(const std::string& address)
{
    if (!IsAllowed(address)) {
        Log::Warning("An address was refused; its kind: " + address.substr(0, address.find(':')));
        return false;
    }
    // The library starts the desktop's opener with the address as its one argument, without a shell.
    const DeviceFacts& device = Device::Facts();
    if (!device.opensAddresses || (device.handsAddressesOver && SDL_OpenURL(address.c_str()) != 0)) {
        return false;
    }
    PerRun<BrowserState>().opened.push_back(address);
    return true;
}

void Browser::ShowPage(const std::string& address, Callback<void(bool)> notice)
{
    MainThread::Post([isShown = Open(address), notice = std::move(notice)] { notice(isShown); });
}

void Browser::Allow(std::string address)
{
    PerRun<BrowserState>().allowed.push_back(std::move(address));
}

const std::vector<std::string>& Browser::Opened()
{
    return PerRun<BrowserState>().opened;
}

} // namespace engine
