#pragma once

#include "engine/types/Vector.h"
#include "sdk/Values.h"

#include <string_view>

namespace Talvo {

class TalvoSDKUtils {
public:
    /// The second one's values count where both have one.
    static EventData MergeDictionary(const EventData& first, const EventData& second) { return Merge(first, second); }
    /// "#rrggbb" or "#rrggbbaa", with or without the sign. A shorter text is no colour: nothing is seen.
    static engine::Color HexToColor(std::string_view text);
};

} // namespace Talvo
