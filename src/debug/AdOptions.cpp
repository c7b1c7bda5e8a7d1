#include "data/GameConfig.h"
#include "data/InterstitialConfig.h"
#include "data/NoADPopupConfig.h"
#include "debug/CheatLevelADShow.h"
#include "debug/Subjects.h"
#include "sdk/TalvoSDK.h"
#include "store/NoadsPopupView.h"

namespace vistoro {

namespace {

class AdOptions {
public:
    static void Describe(engine::Type<AdOptions>& type)
    {
        constexpr const char* Group = "广告";
        type.Property(
                "IsShowLevelADCheat", [](const AdOptions&) { return CheatLevelADShow::IsShowLevelAD(); },
                [](AdOptions&, bool isShown) { CheatLevelADShow::SetLevelADShow(isShown); })
            .Category(Group)
            .Label("关卡广告倒计时Cheat")
            .Sort(1);
        type.Property(
                "ADTime", [](const AdOptions&) { return GameConfig::GetConfig<InterstitialConfig>()->inter_cold; },
                [](AdOptions&, int seconds) { GameConfig::GetConfig<InterstitialConfig>()->inter_cold = seconds; })
            .Category(Group)
            .Label("广告配置-关卡插屏时间")
            .Sort(1);
        type.Property(
                "IsShowNoADPopup", [](const AdOptions&) { return NoADPopupConfig::HasSeePopup(); },
                [](AdOptions&, bool hasSeen) { NoADPopupConfig::SetHasSeePopup(hasSeen); })
            .Category(Group)
            .Label("去广告弹窗-玩家是否看到过弹窗")
            .Sort(1);
        type.Property(
                "SeeInterNum", [](const AdOptions&) { return NoADPopupConfig::SeeInterNum(); },
                [](AdOptions&, int count) { NoADPopupConfig::SetSeeInterNum(count); })
            .Category(Group)
            .Label("去广告弹窗-玩家看插屏次数")
            .Sort(1);
        type.Operation("MaxADCheat", &AdOptions::MaxADCheat).Category(Group).Label("广告Cheat").Sort(1);
        type.Operation("ShowNoADPopupView", &AdOptions::ShowNoADPopupView).Category(Group).Label("显示去广告弹窗界面");
    }

private:
    void MaxADCheat()
    {
        engine::OptionsConsole::Hide();
        Talvo::TalvoSDK::ShowMaxDebugPanel();
    }
    void ShowNoADPopupView() { ShowOverGame<NoadsPopupView>(); }
};

} // namespace

void AddAdOptions()
{
    AddOptions<AdOptions>();
}

} // namespace vistoro
