#include "data/CDNConst.h"

#include "data/AllConfigManager.h"
#include "data/CDNConfig.h"
#include "data/GameConfig.h"
#include "engine/app/App.h"

namespace vistoro {

namespace {

struct Base {
    std::string url;
};

} // namespace

const std::string& CDNConst::UrlBase()
{
    std::string& url = engine::PerRun<Base>().url;
    if (url.empty()) {
        url = GameConfig::GetConfig<CDNConfig>()->main;
        if (!url.empty()) {
            url.pop_back();
        }
    }
    return url;
}

std::string CDNConst::Head()
{
    return AllConfigManager::IsDebug() ? "assets/debug" : "assets/release";
}

} // namespace vistoro
