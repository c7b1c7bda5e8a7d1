#pragma once

#include "hud/PictureLevelView.h"
#include "modes/events/EventsLevelsDataMgr.h"

namespace engine {
class Image;
class Sprite;
} // namespace engine

namespace vistoro {

class MapLevelEvents;
class ProgressPoints;
struct EventsPassEvent;

/// The screen of a day of events. It stays while its levels follow one another; the faster
/// the run, the more stars are left at its end.
class Level_EventsVIew : public PictureLevelView {
public:
    static void Describe(engine::Type<Level_EventsVIew>& type);

    std::string ClassName() const override { return "Level_EventsVIew"; }

    void RefreshItems(const std::string& name, const engine::Vector2& place, engine::Action success, bool) override;
    void SetCompletemapText() override;
    void RefreshDataAtNext() override; ///< the next level has been loaded

    /// 3 for a quick run, 1 for a slow one.
    static int StarsFor(int minutes);

    void OnShow(const ViewDatas& datas) override;
    void OnUpdate() override;

private:
    MapLevelEvents& Level() const;
    void InstanceItems() override;
    engine::Task<> Settle(Entry entry, int left); ///< a find has landed
    const engine::TypeInfo& PauseView() const override;
    int Stars() const;
    void ShowTime();
    void OnPass(const EventsPassEvent& event);
    void ReportExit() const override;

    std::vector<engine::Ref<engine::Image>> stars;
    engine::Ref<engine::Sprite> goldenStar, greyStar;
    engine::Ref<engine::Label> timingText;
    engine::Ref<ProgressPoints> progressPoints;

    EventsRun run;
    double time = 0; // seconds of it
};

} // namespace vistoro
