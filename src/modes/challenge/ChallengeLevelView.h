#pragma once

#include "hud/TimedLevelView.h"
#include "services/analytics/EventKinds.h"

namespace vistoro {

class ChallengeLevelResourceData;
class MapLevelChallenge;

/// The screen of a challenge. The clock waits until the player has read the rules.
class ChallengeLevelView : public TimedLevelView {
public:
    static void Describe(engine::Type<ChallengeLevelView>& type);
    static engine::Ref<ChallengeLevelView> Running(); ///< none without a running challenge

    std::string ClassName() const override { return "ChallengeLevelView"; }
    MapLevelChallenge& Level() const;

    void RefreshItems(const std::string& name, const engine::Vector2& place, engine::Action success, bool) override;
    void SetCompletemapText() override;
    void OnSettings();
    void AddTime(); ///< an hourglass was spent
    void ReportEnd(EventKinds::LevelResult result) const;

    void OnShow(const ViewDatas& datas) override;

protected:
    const engine::TypeInfo& ExitView() const override;
    void OnTimeOut() override;
    void OnComplete() override;

private:
    engine::Task<> ShowSuccess(engine::Ref<ChallengeLevelResourceData> level, bool isNew);

    engine::Ref<engine::Label> typeText; ///< names what is to be found
    engine::Ref<engine::Object> cheer; ///< confetti for the last find
};

} // namespace vistoro
