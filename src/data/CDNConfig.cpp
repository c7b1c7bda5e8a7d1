#include "data/CDNConfig.h"

#include "core/TextTools.h"
#include "engine/types/Type.h"

#include <algorithm>

namespace vistoro {

void CDNConfig::Describe(engine::Type<CDNConfig>& type)
{
    type.Attribute(RemoteConfigAttribute());
    type.Field("main", &CDNConfig::main);
    type.Field("fallback", &CDNConfig::fallback);
    type.Field("replace", &CDNConfig::replace);
}

void CDNConfig::OnInitDefaultValue()
{
    main = "https://content.vistoro.example/";
    fallback = "https://content-2.vistoro.example/";
    replace = { "https://content-3.vistoro.example/", fallback, main, "https://storage.vistoro.example/content/" };
}

std::string CDNConfig::GetUrl(const std::string& url, bool useFallback) const
{
    if (main.empty()) {
        throw engine::InvalidOperation("the configuration names no content host");
    }
    useFallback = useFallback && !fallback.empty(); // then the main host has another turn
    std::string path = url;
    const auto known = std::find_if(replace.begin(), replace.end(),
        [&](const std::string& base) { return !base.empty() && path.find(base) != path.npos; });
    if (known != replace.end()) {
        path = Replace(path, *known, "");
    }
    return (useFallback ? fallback : main) + FixUrlParameter(std::move(path), useFallback);
}

std::string CDNConfig::FixUrlParameter(std::string url, bool useFallback) const
{
    url = Replace(Replace(url, "%2F", "/"), " ", "%20");
    const auto question = url.find('?');
    if (question == url.npos) {
        return url;
    }
    const std::string path = url.substr(0, question);
    if (useFallback) {
        return path;
    }
    std::string query = url.substr(question + 1);
    query = query.substr(0, query.find('?')) + "&";
    std::string kept;
    for (std::size_t start = 0, end = 0; (end = query.find('&', start)) != query.npos; start = end + 1) {
        const std::string parameter = query.substr(start, end - start);
        const auto equals = parameter.find('=');
        const auto& keys = protectedParamKeys;
        if (equals != parameter.npos
            && std::find(keys.begin(), keys.end(), parameter.substr(0, equals)) != keys.end()) {
            kept += (kept.empty() ? "?" : "&") + parameter;
        }
    }
    return path + kept;
}

} // namespace vistoro
