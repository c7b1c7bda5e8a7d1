#pragma once

#include "data/FinditLevelFile.h"
#include "data/MapMainLevelData.h"
#include "level/LevelEvents.h"
#include "level/ResumableMapLevel.h"
#include "modes/findit/FindAreas.h"

#include <map>
#include <memory>

namespace vistoro {

/// A Find-it level: find everything that is hidden in the picture. Its quarters open one
/// after the other as the player finds more.
///
/// Three sorts of things are hidden: fixed ones, ones that lie elsewhere in every play, and
/// ones that ride on the scenery. What was found is in `MapMainLevelData` from the find on.
class MapLevelFindIt : public ResumableMapLevel {
public:
    MapLevelFindIt(LevelFiles files, LevelFiles::File treasurePos);

    ELevelType LevelType() const override { return ELevelType::Find_It; }
    ::vistoro::GameType GameType() const override { return ::vistoro::GameType::FindIt; }

    int TreasureFindCount() const override { return userData ? userData->FindAllCount() : 0; }
    int ResidueTreasureCount() const override { return areas.Count(); }
    std::vector<engine::Ref<engine::Object>> ItemsInReach() const override;
    std::string GetItemName(const std::string& kind) const override;
    void FindItem(const engine::Ref<engine::Object>& item) override;

    const LevelAndUI::LevelData& CurrentLevelData() const { return levelData; }
    const MapMainLevelData& CurrentUserData() const { return *userData; }

    // What is still hidden, and where.

    const FindAreas& Areas() const { return areas; }
    std::vector<int> GetLockAreaNum() const; ///< closed quarters
    std::vector<int> GetUnLockAreaNum() const;
    /// Ascending. What the cover of a closed quarter hides counts to that one.
    std::vector<int> GetItemExistAreas(const std::string& kind) const;
    bool GetItemInUnlockAreaExist(const std::string& kind) const;
    engine::Ref<engine::Object> HintTarget() const override;
    std::vector<std::string> KindsInReach() const override;

    int GetUnlockAreaItemCount() const; ///< finds at which the next quarter opens, or the map is passed
    int GetPassLevelNeedFindCount() const;
    bool HasPassed() const; ///< in an earlier play; then everything is open
    bool IsEverythingFound() const override;

    /// For the first lesson: the camera goes to a thing near the middle. Returns it.
    engine::Ref<engine::Object> MoveToFirstItem(engine::Action arrived);

protected:
    engine::Task<> LoadLevelBefore() override;
    bool HasCovers() const override { return !HasPassed(); }
    void OnSceneLoaded() override;
    void OnUnLoadLevelBefore() override;
    void OnUnLoadLeveled() override;
    const char* ThumbnailAtlas() const override { return "ThumbnailSpriteAtlas"; }
    int CountPlay() override;
    void OnFindTold() override;
    void BeginAnew() override;

private:
    std::vector<AreaItem> InSight() const; ///< hidden in the open quarters, and not by clouds
    void ReadLevelData();
    void BeginUserData(bool isNewData);
    void LoadAnimationTreasures();
    void LoadItem(const LevelItemData& data, const engine::Ref<engine::Object>& parent);
    void InitMapArea();

    void Record(const LevelItemData& item);
    void CheckStage(int findCount);
    void OnUnlockStage(int area);
    void OpenCover();
    engine::Task<> ShowArea(int area, engine::Action seen);

    LevelFiles::File treasurePos;
    LevelAndUI::LevelData levelData;
    std::shared_ptr<MapMainLevelData> userData;
    FindAreas areas;
    std::map<const engine::Object*, LevelItemData> items; // all that are still hidden, by object
    engine::Routine arriving; // in a quarter that has opened
};

} // namespace vistoro
