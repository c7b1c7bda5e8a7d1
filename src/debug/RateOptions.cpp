/*
 * Shows and changes the stored values behind the requests for a rating, and opens the two rating
 * windows. Everything is read from and written to the `LocalData` object that `Data` returns.
 * `Count` serves plain number fields, `Setting` serves values with their own getter and setter;
 * both return the options, so that `Describe` can add a label.
 */
#include "core/ViewMgr.h"
#include "data/GameGlobalData.h"
#include "debug/Subjects.h"
#include "rating/RateView.h"

namespace vistoro {

namespace {

/// What decides when a player is asked for a rating.
class RateOptions {
public:
    static void Describe(engine::Type<RateOptions>& type)
    {
        // Has no function to write with, as is the case for the other number of treasures still to
        // be found: both are there to look at.
        type.Property(
                "ShowRateNeedFindTreasureNo", [](const RateOptions&) { return Data().showRateNeedFindTreasureNo; })
            .Category(Group)
            .Label("显示评分弹窗还需要找到宝藏数量");
        Count(type, "PlayerRateNums", &LocalData::playerRateNums).Label("玩家评分次数");
        Count(type, "ContinuousRate5StarNums", &LocalData::continuousRate5StarNums).Label("玩家连续评过5星的次数");
        type.Property("ShowAppReviewNeedFindTreasureNo",
                [](const RateOptions&) { return Data().showAppReviewNeedFindTreasureNo; })
            .Category(Group)
            .Label("显示系统评分还需要找到的宝藏数量");
        Setting(type, "HaveSeeInterAD", &LocalData::HaveSeeInterAD, &LocalData::SetHaveSeeInterAD)
            .Label("是否看过插屏广告");
        // The console and scripts know it as `HaveShowRate`, while the value read and written is
        // `HaveFinishRate`.
        Setting(type, "HaveShowRate", &LocalData::HaveFinishRate, &LocalData::SetHaveFinishRate)
            .Label("是否显示过评分弹窗");
        Setting(type, "LastRateTimestamp", &LocalData::LastRateTimestamp, &LocalData::SetLastRateTimestamp)
            .Label("上次评分时间")
            .Step(86400);
        type.Operation("ShowRateView", &RateOptions::ShowRateView).Category(Group).Label("显示评分界面");
        type.Operation("ShowRateOptimizationView", &RateOptions::ShowRateOptimizationView)
            .Category(Group)
            .Label("显示优化评分界面");
    }

private:
    static constexpr const char* Group = "评分系统";
    static LocalData& Data() { return GameGlobalData::LocalData(); }

    static engine::FieldOptions Count(engine::Type<RateOptions>& type, const char* name, int LocalData::*count)
    {
        return type
            .Property(
                name, [count](const RateOptions&) { return Data().*count; },
                [count](RateOptions&, int value) {
                    Data().*count = value;
                    // The line before changes only the object in memory, so saving has to be asked
                    // for here.
                    Data().AsyncSaveData();
                })
            .Category(Group);
    }
    // `Value` is deduced from both pointers and they must agree: a getter that returns `bool`
    // needs a setter that takes `bool`, not a reference to one. Unlike `Count`, this asks for no
    // save itself and just calls the setter.
    template <class Value>
    static engine::FieldOptions Setting(engine::Type<RateOptions>& type, const char* name,
        Value (LocalData::*get)() const, void (LocalData::*set)(Value))
    {
        return type
            .Property(
                name, [get](const RateOptions&) { return (Data().*get)(); },
                [set](RateOptions&, Value value) { (Data().*set)(value); })
            .Category(Group);
    }

    void ShowRateView() { ShowOverGame<RateView>(); }
    void ShowRateOptimizationView() { ShowOverGame<RateViewOptimization>(); }
};

} // namespace

void AddRateOptions()
{
    AddOptions<RateOptions>();
}

} // namespace vistoro
