#pragma once

#include "data/RemoteConfig.h"

namespace vistoro {

/// The popup that invites to challenges.
class ChallengePopupConfig : public RemoteConfig<ChallengePopupConfig> {
public:
    static void Describe(engine::Type<ChallengePopupConfig>& type);

    int is_open = 0;
    int show_count = 2; ///< times in all

    std::string remoteKey() const override { return "challenge_popup_config"; }
    void OnInitDefaultValue() override { }
};

} // namespace vistoro
