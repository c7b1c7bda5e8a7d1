#pragma once

#include "content/EventsAsset.h"
#include "engine/types/OrderedMap.h"
#include "level/OneGoMapLevel.h"
#include "modes/events/EventsLevelData.h"

namespace vistoro {

/// A day of events: a few short levels on different pictures, all with the things of one
/// theme. They follow one another on the same screen, and the clock of the run goes on.
class MapLevelEvents : public OneGoMapLevel {
public:
    /// `theme` as assets name it; `levels` in the order of play, one at least.
    MapLevelEvents(std::string theme, EventsAsset::Maps levels);

    ELevelType LevelType() const override { return ELevelType::Events; }
    ::vistoro::GameType GameType() const override { return ::vistoro::GameType::Events; }
    std::string LevelID() const override { return allLevelAsset.front()->SceneID(); }
    int GetCurrentMapLevel() const override;
    LevelPlace Place() const override;
    std::string GetItemName(const std::string& name) const override { return curEventsLevelData.GetItemName(name); }
    void FindItem(const engine::Ref<engine::Object>& item) override;

    int CurLevelIndex() const { return curLevelIndex; } ///< from 0
    int LevelCount() const { return static_cast<int>(allLevelAsset.size()); }
    const std::string& SceneId() const { return Current().SceneID(); }
    int AllShowTreasureCount() const { return allShowTreasureCount; } ///< to find in this level
    /// How many of each kind are still to find; found ones stay listed with 0.
    const engine::OrderedMap<std::string, int>& MissingByKind() const { return missing; }
    void ReportEnd(bool isPassed); ///< of this level; for analytics

    // For developers.

    void ClickedShowAllTre(); ///< begins the level anew with everything in it, or as usual again
    void AllTreasuresAddCircle() const { AddTestCircles(); }

protected:
    void OnSceneLoaded() override;
    void OnUnLoadLeveled() override;
    const char* ThumbnailAtlas() const override { return "TreasuresAtlas_Events"; }
    int ListIndex() const override; ///< among the levels of its theme
    int CountPlay() override;
    int NumberInRun() const override { return curLevelIndex + 1; }

private:
    const EventsMapAsset& Current() const { return *allLevelAsset[static_cast<std::size_t>(curLevelIndex)]; }
    LevelFiles FilesOf(std::size_t index) const;
    int WantedCount() const;

    void ShowThings(EventsOneLevelData level);
    void Show(const engine::Ref<engine::Object>& item, const std::string& kind);
    void ClearCarriers(const EventsOneLevelData& level) const;
    void LoadFollowUpTreasures(const EventsOneLevelData& level, const std::vector<FollowUpEventsPosData>& chosen);
    void HideLookalikes() const;
    void SetCameraArea(const std::string& showAreas) const;

    void OnPassMap();
    void CloseCurtain(int next); ///< the level that follows
    void Load(int next);
    void OnNextLoaded();
    void OnNextFailed();

    std::string curTheme;
    EventsAsset::Maps allLevelAsset;
    int curLevelIndex = 0;
    bool isdebug = false; // everything is there, not only as much as the settings say
    EventsLevelData curEventsLevelData;
    engine::OrderedMap<std::string, int> allShowTreDic, missing; // by kind: all of this level, and what is left
    int allShowTreasureCount = 0;
    double lastLevelPassTime = 0; // seconds of play until the last pass
};

} // namespace vistoro
