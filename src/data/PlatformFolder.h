#pragma once

#include "data/CDNConst.h"

namespace vistoro {

/// A folder of the content network as a level list names it, for this platform.
inline std::string PlatformFolder(std::string folder)
{
    constexpr std::string_view Placeholder = "{platform}";
    for (auto found = folder.find(Placeholder); found != folder.npos; found = folder.find(Placeholder, found)) {
        folder.replace(found, Placeholder.size(), CDNConst::Android);
    }
    return folder;
}

} // namespace vistoro
