#include "data/VitalityRemoteConfig.h"

#include "engine/types/Type.h"

namespace vistoro {

namespace {

const std::vector<int> BuiltInGrades { 180, 190, 200, 210, 220 };

} // namespace

void VitalityRemoteConfig::Describe(engine::Type<VitalityRemoteConfig>& type)
{
    type.Attribute(RemoteConfigAttribute());
    type.Field("main_switch_Interstitial_ad", &VitalityRemoteConfig::main_switch_Interstitial_ad);
    type.Field("interstitial_ad_tips", &VitalityRemoteConfig::interstitial_ad_tips);
    type.Field("loading_time", &VitalityRemoteConfig::loading_time).Range(0, 10000);
    type.Field("vitality_max", &VitalityRemoteConfig::vitality_max).Range(1, 1000000);
    type.Field("insert_vitality_count", &VitalityRemoteConfig::insert_vitality_count).Range(1, 1000000);
    type.Field("pass_level_add_vitality_count", &VitalityRemoteConfig::pass_level_add_vitality_count);
    type.Field("main_add_vitality_count", &VitalityRemoteConfig::main_add_vitality_count).Range(0, 1000000);
    type.Field("match_add_vitality_count", &VitalityRemoteConfig::match_add_vitality_count).Range(0, 1000000);
    type.Field("watch_video_count", &VitalityRemoteConfig::watch_video_count).Range(-1, 1000);
    type.Field("video_grade", &VitalityRemoteConfig::video_grade).Range(1, 1000000);
    type.Field("show_remove_ad_commodity", &VitalityRemoteConfig::show_remove_ad_commodity);
    type.Field("vitality_quiver", &VitalityRemoteConfig::vitality_quiver);
    type.Field("show_countdow", &VitalityRemoteConfig::show_countdow);
    type.Field("show_get_vitality_effect", &VitalityRemoteConfig::show_get_vitality_effect);
    type.Field("vitality_damping_float", &VitalityRemoteConfig::vitality_damping_float).Range(0, 1000);
    type.Field("open_level_def_vitality", &VitalityRemoteConfig::open_level_def_vitality).Range(0, 1000000);
    type.Field("show_icon", &VitalityRemoteConfig::show_icon);
    type.Field("show_vitality_insufficient_view", &VitalityRemoteConfig::show_vitality_insufficient_view);
    type.Field("show_vitality_info", &VitalityRemoteConfig::show_vitality_info);
    type.Field("incentive_video_reset_vitality", &VitalityRemoteConfig::incentive_video_reset_vitality);
    type.Field("incentive_video_reset_vitality_count", &VitalityRemoteConfig::incentive_video_reset_vitality_count)
        .Range(0, 1000000);
}

bool VitalityRemoteConfig::IsInterstitialADOpen()
{
    if (!isInterstitialADOpen) {
        isInterstitialADOpen = main_switch_Interstitial_ad;
    }
    return *isInterstitialADOpen;
}

const std::vector<int>& VitalityRemoteConfig::VideoGrades() const
{
    return video_grade.empty() ? BuiltInGrades : video_grade;
}

void VitalityRemoteConfig::OnInitDefaultValue()
{
    vitality_max = 90;
    insert_vitality_count = 90;
    pass_level_add_vitality_count = 0;
    main_add_vitality_count = 0;
    match_add_vitality_count = 0;
    video_grade = BuiltInGrades;
}

} // namespace vistoro
