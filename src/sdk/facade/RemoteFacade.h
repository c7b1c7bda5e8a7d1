#pragma once

#include "sdk/Values.h"

#include <string>
#include <string_view>

namespace Talvo {

/// The remote configuration: the fetched value, else the default given at the start.
class RemoteFacade {
public:
    static void FetchAllRemote(bool immediately = false);
    static std::string GetRemoteString(std::string_view key, std::string_view defaultValue = {});
    static int GetRemoteInt(std::string_view key, int defaultValue = 0);
    static std::int64_t GetRemoteLong(std::string_view key, std::int64_t defaultValue = 0);
    static double GetRemoteDouble(std::string_view key, double defaultValue = 0);
    static bool GetRemoteBool(std::string_view key, bool defaultValue = false);
};

} // namespace Talvo
