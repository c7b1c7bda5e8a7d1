#pragma once

#include "core/GameTypes.h"
#include "core/ViewBase.h"

namespace engine {
class Label;
class ScrollView;
class Template;
} // namespace engine

namespace vistoro {

/// All levels of one kind of challenge.
class ChallengeLevelsView : public ViewBase {
public:
    static void Describe(engine::Type<ChallengeLevelsView>& type);

    std::string ClassName() const override { return "ChallengesListView"; }
    std::string ViewName() const override { return "challenges_list"; }
    EViewLayer ViewLayer() const override { return EViewLayer::FixedLayer; }
    EViewShow ViewShow() const override { return EViewShow::None; }
    EViewClose ViewClose() const override { return EViewClose::None; }
    void Back() override;

    void OnShow(const ViewDatas& datas) override;
    void OnClose() override;

private:
    void ShowLevels(ChallengeType type);
    engine::Task<> ScrollTo(int level);

    engine::Ref<engine::Label> text;
    engine::Ref<engine::ScrollView> list;
    engine::Ref<engine::Object> cells;
    engine::Ref<engine::Template> cell, comingSoon; // a level; what follows the last one
};

} // namespace vistoro
