#pragma once

#include "engine/types/Callback.h"
#include "sdk/Values.h"

#include <string_view>

namespace Talvo {

/// The remote configuration: values that change without a new version of the game.
class RemoteConfigManager {
public:
    /// What the values are until one is fetched. They count from here on, also when the backend never answers.
    static void AddDefaultValues(const RemoteData& defaults);
    /// Starts the first fetch. Once a run.
    static void Init(const RemoteData& defaults, double fetchIntervalHours, bool isDebug);
    static void FetchAll(bool immediately);
    static engine::Event<bool>& OnFetchCompleted(); ///< whether it succeeded

    static const Value* Find(std::string_view key); ///< fetched, else the default, else null
};

} // namespace Talvo
