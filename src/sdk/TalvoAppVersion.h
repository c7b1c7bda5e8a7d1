#pragma once

#include <string>

namespace Talvo {

/// Which build this is, as packaged in "build_info": version, "-", code.
struct TalvoAppVersion {
    static TalvoAppVersion Load();
    std::string ToString() const { return version + "-" + code; }

    std::string raw; ///< the text as packaged
    std::string version; ///< the program's own when none is packaged
    std::string code = "unknown";
};

} // namespace Talvo
