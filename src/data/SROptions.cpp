#include "data/SROptions.h"

#include "core/ILUtil.h"
#include "data/NativeDataManager.h"
#include "engine/app/App.h"
#include "engine/console/OptionsConsole.h"
#include "engine/storage/Preferences.h"
#include "engine/types/Type.h"

namespace vistoro {

using engine::Preferences;

namespace {

constexpr const char* OpenCheatKey = "Cheat_IsOpenCheat";
constexpr const char* EnableNoviceMapKey = "cheatEnableTestNoviceMap";
constexpr const char* NoviceMapKey = "cheatNoviceMapID";

// Groups of the console.
constexpr const char* CAT_DEBUG = "作弊功能";
constexpr const char* CAT_MAP = "地图解锁";
constexpr const char* CAT_Config = "配置";
constexpr const char* CAT_Chest = "金币系统";
constexpr const char* CAT_Challenge = "挑战模式";
constexpr const char* CAT_Language = "修改语言";
constexpr const char* CAT_Coin = "金币模式";
constexpr const char* CAT_WhereIs = "WhereIs模式";

/// The console shares the options.
struct Holder {
    std::shared_ptr<SROptions> options = std::make_shared<SROptions>();
};

std::shared_ptr<SROptions::DeBugData> Record()
{
    return NativeDataManager::GetNativeData<SROptions::DeBugData>();
}

} // namespace

void SROptions::DeBugData::Describe(engine::Type<DeBugData>& type)
{
    type.Field("oneClickClearance", &DeBugData::oneClickClearance);
    type.Field("cheatEnv", &DeBugData::cheatEnv);
    type.Field("showWhereIsAllPoint", &DeBugData::showWhereIsAllPoint);
    type.Field("whereIsShowMapId", &DeBugData::whereIsShowMapId);
    type.Field("whereIsShowPointAnimation", &DeBugData::whereIsShowPointAnimation);
    type.Field("IsWhereIsPointAnimation", &DeBugData::IsWhereIsPointAnimation);
    type.Field("isUesEnergy", &DeBugData::isUesEnergy);
    type.Field("IsShowChallengeAllPoint", &DeBugData::IsShowChallengeAllPoint);
    type.Field("enableDebugAnalytics", &DeBugData::enableDebugAnalytics);
    type.Field("cheatClosePrognostic", &DeBugData::cheatClosePrognostic);
    type.Field("cheatEnableShowAllPrognosticLevel", &DeBugData::cheatEnableShowAllPrognosticLevel);
}

void SROptions::Describe(engine::Type<SROptions>& type)
{
    // An option that is kept: how code reads it, and the field that it stands for.
    const auto saved = [&type](const char* name, auto getter, auto DeBugData::*field, bool isPromptly = false) {
        using Value = std::decay_t<decltype(std::declval<DeBugData>().*field)>;
        return type.Property(name, getter, [field, isPromptly](SROptions&, const Value& value) {
            const auto record = Record();
            (*record).*field = value;
            record->Save(isPromptly);
        });
    };

    type.Property(
            "CheatEnableTestNoviceMap", [](const SROptions&) { return cheatEnableTestNoviceMap(); },
            [](SROptions&, bool isOn) { Preferences::SetBool(EnableNoviceMapKey, isOn); })
        .Category(CAT_MAP)
        .Label("是否开启新手地图替换测试");
    type.Property(
            "CheatNoviceMapID", [](const SROptions&) { return cheatNoviceMapID(); },
            [](SROptions&, const std::string& id) { Preferences::SetText(NoviceMapKey, id); })
        .Category(CAT_MAP);
    saved("CheatClosePrognostic", &SROptions::CheatClosePrognostic, &DeBugData::cheatClosePrognostic, true)
        .Category(CAT_MAP)
        .Label("关闭预告地图的功能");
    type.Property("CheatEnableShowAllPrognosticLevel", &SROptions::CheatEnableShowAllPrognosticLevel,
            [](SROptions& options, bool isOn) {
                if (!options.CheatClosePrognostic()) {
                    const auto record = Record();
                    record->cheatEnableShowAllPrognosticLevel = isOn;
                    record->Save(true);
                }
            })
        .Category(CAT_MAP)
        .Label("显示全部的预告关卡");

    type.Property(
            "CurrentLanguage1", [](const SROptions&) { return ILUtil::CurrentLanguage(); },
            [](SROptions&, ILLanguage language) { ILUtil::ChangeLanguage(language); })
        .Category(CAT_Language)
        .Label("更改语言");

    saved("OneClickClearance", &SROptions::OneClickClearance, &DeBugData::oneClickClearance)
        .Category(CAT_DEBUG)
        .Label("显示一键通关的按钮");
    saved("ConfigEnv", &SROptions::ConfigEnv, &DeBugData::cheatEnv).Category(CAT_Config).Label("配置拉取环境");

    saved("isUesEnergy", &SROptions::isUesEnergy, &DeBugData::isUesEnergy)
        .Category(CAT_Challenge)
        .Label("挑战模式是否使用体力打开关卡");
    saved("IsShowChallengeAllPoint", &SROptions::IsShowChallengeAllPoint, &DeBugData::IsShowChallengeAllPoint)
        .Category(CAT_Challenge)
        .Label("显示挑战模式所有点位和提示圈");

    saved("IsWhereIsAllPoint", &SROptions::IsWhereIsAllPoint, &DeBugData::showWhereIsAllPoint)
        .Category(CAT_WhereIs)
        .Label("显示whereIs所有的点位");
    saved("WhereIsShowMapId", &SROptions::WhereIsShowMapId, &DeBugData::whereIsShowMapId)
        .Category(CAT_WhereIs)
        .Label("显示whereIs固定的地图");
    saved("WhereIsShowPointAnimation", &SROptions::WhereIsShowPointAnimation, &DeBugData::whereIsShowPointAnimation)
        .Category(CAT_WhereIs)
        .Label("显示whereIs固定的人物");
    saved("IsWhereIsPointAnimation", &SROptions::IsWhereIsPointAnimation, &DeBugData::IsWhereIsPointAnimation)
        .Category(CAT_WhereIs)
        .Label("显示whereIs固定的动画");

    type.Field("ChestIsOpen", &SROptions::ChestIsOpen).Category(CAT_Chest).Label("宝箱功能是否开启");
    type.Field("IsShowCoinLevel", &SROptions::IsShowCoinLevel).Category(CAT_Coin).Label("让所有的Coin保持打开的状态");
    type.Field("IsShowCoinAllPoint", &SROptions::IsShowCoinAllPoint).Category(CAT_Coin).Label("显示Coin所有的点位");
}

SROptions& SROptions::Current()
{
    return *engine::PerRun<Holder>().options;
}

void SROptions::OnStartup()
{
    engine::OptionsConsole::Register(engine::PerRun<Holder>().options);
}

const SROptions::DeBugData& SROptions::Saved()
{
    return *Record();
}

bool SROptions::IsOpenCheat()
{
    return Preferences::GetBool(OpenCheatKey);
}
void SROptions::SetIsOpenCheat(bool isOpen)
{
    Preferences::SetBool(OpenCheatKey, isOpen);
}
bool SROptions::cheatEnableTestNoviceMap()
{
    return Preferences::GetBool(EnableNoviceMapKey);
}
std::string SROptions::cheatNoviceMapID()
{
    return Preferences::GetText(NoviceMapKey);
}

} // namespace vistoro
