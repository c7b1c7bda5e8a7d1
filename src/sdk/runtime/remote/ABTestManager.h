#pragma once

#include <optional>
#include <string>

namespace Talvo {

/// A part that the player has in an experiment: `group` of the experiment `id`.
struct ABParamData {
    static constexpr std::size_t PARAM_NAME_LENGTH = 23; // what analytics properties may have
    /// None when the text names no experiment.
    static std::optional<ABParamData> Parse(const std::string& text);

    std::string id, group, value; ///< `value` is the text as it came
};

/// Tells the analytics which experiments of the remote configuration the player is part of.
class ABTestManager {
public:
    static void Init(); ///< after a successful fetch
};

} // namespace Talvo
