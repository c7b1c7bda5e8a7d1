#include "core/ViewMgr.h"
#include "data/NativeDataManager.h"
#include "data/PlayerDataMgr.h"
#include "debug/Subjects.h"
#include "engine/ui/RectTransform.h"
#include "progression/chest/ChestRewardView.h"
#include "progression/chest/ChestSystem.h"

#include <algorithm>

namespace vistoro {

namespace {

/// Coins, and the chest that finds fill.
class ChestOptions {
public:
    static void Describe(engine::Type<ChestOptions>& type)
    {
        constexpr const char* Group = "金币系统";
        type.Property(
                "ChestIsOpen", [](const ChestOptions&) { return SROptions::Current().ChestIsOpen; },
                [](ChestOptions&, bool isOpen) { SROptions::Current().ChestIsOpen = isOpen; })
            .Category(Group)
            .Label("宝箱功能是否开启");
        type.Property("ChestGrade", [](const ChestOptions&) { return ChestSystem::Instance().Progress().grade; })
            .Category(Group)
            .Label("玩家当前宝箱级别");
        type.Property(
                "Coin", [](const ChestOptions&) { return PlayerDataMgr::Instance().Coin(); },
                [](ChestOptions&, int coins) { PlayerDataMgr::Instance().CheatSetCoin(coins); })
            .Category(Group)
            .Label("增减coin道具")
            .Step(1000);
        type.Field("ChestTimeOffset", &ChestOptions::timeOffset).Category(Group).Label("宝箱偏移时间(s)").Step(3600);
        type.Field("AddChestFind", &ChestOptions::finds).Category(Group).Label("宝箱进度");
        type.Operation("ApplyChestTimeOffset", &ChestOptions::ApplyChestTimeOffset)
            .Category(Group)
            .Label("宝箱时间偏移");
        type.Operation("ApplyAddChestFind", &ChestOptions::ApplyAddChestFind).Category(Group).Label("宝箱进度增加");
        type.Operation("ResetChestData", &ChestOptions::ResetChestData)
            .Category(Group)
            .Label("重置宝箱数据到最初开启状态");
        type.Operation("ShowChestView", &ChestOptions::ShowChestView).Category(Group).Label("显示宝箱奖励界面");
    }

private:
    static std::shared_ptr<PlayerChestData> Chest() { return NativeDataManager::GetNativeData<PlayerChestData>(); }

    void ApplyChestTimeOffset() { Chest()->PassTime(timeOffset); }
    /// As if a player had made them: what fills the chest is paid in the next level.
    void ApplyAddChestFind() { Chest()->AddFindCount(finds); }
    void ResetChestData() { Chest()->InitChestData(); }
    /// Only to look at: a chest of this number is nobody's.
    void ShowChestView()
    {
        const ChestReward reward { .number = -1, .grade = 1, .coins = 10 };
        ShowOverGame<ChestView>(ViewDatas::Of(reward, engine::Ref<engine::RectTransform>()));
    }

    int timeOffset = 0; // seconds that pass for the chest
    int finds = 0;
};

} // namespace

void AddChestOptions()
{
    AddOptions<ChestOptions>();
}

} // namespace vistoro
