#pragma once

#include <string>

namespace vistoro {

/// What the addresses on the content network are made of.
class CDNConst {
public:
    static constexpr const char* Android = "android";
    static constexpr const char* baseMapDir = "base/map";
    static constexpr const char* baseSceneDir = "base/scene";
    static constexpr const char* finditAdapterDir = "find_it";
    static constexpr const char* finditTreasurePosDir = "find_it";
    static constexpr const char* matchAdapterDir = "match";
    static constexpr const char* matchTreasurePosDir = "match";
    static constexpr const char* coinAdapterDir = "coin";

    static const std::string& UrlBase(); ///< the same for the whole run; without a slash at the end
    static std::string Head(); ///< developers may switch to another set of files
};

} // namespace vistoro
