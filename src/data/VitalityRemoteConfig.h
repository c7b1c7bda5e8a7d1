#pragma once

#include "data/RemoteConfig.h"

#include <optional>
#include <vector>

namespace vistoro {

/// The energy for Find-it and Match levels.
class VitalityRemoteConfig : public RemoteConfig<VitalityRemoteConfig> {
public:
    static void Describe(engine::Type<VitalityRemoteConfig>& type);

    bool main_switch_Interstitial_ad = false; ///< the energy takes the place of the ad timer
    bool interstitial_ad_tips = false;
    int loading_time = 500; ///< milliseconds
    int vitality_max = 100;
    int insert_vitality_count = 100; ///< after an interstitial
    int pass_level_add_vitality_count = 100;
    int main_add_vitality_count = 2; ///< for the last item of a kind
    int match_add_vitality_count = 2;
    int watch_video_count = 7; ///< videos a day; -1: any number
    std::vector<int> video_grade { 200, 250, 300, 350, 400 }; ///< energy for each video in a row
    bool show_remove_ad_commodity = true;
    std::vector<int> vitality_quiver; ///< amounts at which the counter shakes
    bool show_countdow = false;
    bool show_get_vitality_effect = false;
    float vitality_damping_float = 1; ///< lost each second
    int open_level_def_vitality = 90;
    bool show_icon = true;
    bool show_vitality_insufficient_view = false;
    bool show_vitality_info = false;
    bool incentive_video_reset_vitality = true;
    int incentive_video_reset_vitality_count = 90;

    std::string remoteKey() const override { return "vitality_remote_config"; }
    void OnInitDefaultValue() override;

    /// Whether levels run on this energy. Settled at the first question, so that no level changes over while it runs.
    bool IsInterstitialADOpen();
    /// What each film in a row gives; never empty.
    const std::vector<int>& VideoGrades() const;

private:
    std::optional<bool> isInterstitialADOpen;
};

} // namespace vistoro
