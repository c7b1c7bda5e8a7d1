#pragma once

#include "core/ViewBase.h"

namespace vistoro {

class LevelQuestRewards;

/// How the time quest works, and what it pays. Shown with the quest level that is reached.
class LevelQuestRuleView : public ViewBase {
public:
    static void Describe(engine::Type<LevelQuestRuleView>& type);

    std::string ClassName() const override { return "TimeQuestInfoView"; }
    std::string ViewName() const override { return "timequest_infoview"; }
    EViewLayer ViewLayer() const override { return EViewLayer::TipLayer; }
    EViewShow ViewShow() const override { return EViewShow::Fade; }
    EViewClose ViewClose() const override { return EViewClose::None; }

    void OnShow(const ViewDatas& datas) override;

private:
    engine::Ref<LevelQuestRewards> rewards;
};

/// Asks whoever leaves a level in the middle of a good run: what the quest pays would begin
/// small again. Shown with the quest level, and with what leaves the level.
class LevelQuestQuitTipView : public ViewBase {
public:
    static void Describe(engine::Type<LevelQuestQuitTipView>& type);

    std::string ClassName() const override { return "TimeQuestQuitView"; }
    std::string ViewName() const override { return "timequest_quitview"; }
    EViewLayer ViewLayer() const override { return EViewLayer::TipLayer; }
    EViewShow ViewShow() const override { return EViewShow::None; }
    EViewClose ViewClose() const override { return EViewClose::None; }

    void OnShow(const ViewDatas& datas) override;

private:
    void Leave();

    engine::Ref<LevelQuestRewards> rewards;
    engine::Action leave;
};

} // namespace vistoro
