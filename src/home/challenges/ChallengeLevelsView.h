#pragma once

#include "core/GameTypes.h"
#include "core/ViewBase.h"
#include "engine/ui/RecyclingList.h"

namespace engine {
class Label;
} // namespace engine

namespace vistoro {

/// All levels of one kind of challenge.
class ChallengeLevelsView : public ViewBase, public engine::ListSource {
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

    int CellCount(engine::RecyclingList&) override;
    float CellHeight(engine::RecyclingList&, int) override { return RowHeight; }
    engine::Ref<engine::ListCell> CellFor(engine::RecyclingList&, int index) override;

private:
    static constexpr float RowHeight = 428; // canvas units

    engine::Ref<engine::Label> text;
    engine::Ref<engine::RecyclingList> list;
    engine::Ref<engine::Template> row;
    ChallengeType type = ChallengeType::None;
};

} // namespace vistoro
