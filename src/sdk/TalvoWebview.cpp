#include "sdk/TalvoWebview.h"

#include "engine/app/Log.h"
#include "engine/device/Browser.h"

namespace Talvo {

void TalvoWebview::OpenPage(const std::string& url, bool, bool, bool)
{
    engine::Log::Info("---- Talvo Open Url: " + url);
    engine::Browser::ShowPage(url);
}

} // namespace Talvo
