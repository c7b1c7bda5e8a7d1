#pragma once

#include "data/MatchTreasuresData.h"
#include "level/ResumableMapLevel.h"

#include <memory>

namespace vistoro {

/// A Match level: everything lies in the picture twice, among others that look almost the
/// same. The player takes a thing in hand, and then its twin.
///
/// A few things can be held at once; one more lets go of the oldest. What is held lies above
/// the picture and breathes. What was matched is in `MatchTreasuresData` from then on.
class MapLevelMatch : public ResumableMapLevel {
public:
    explicit MapLevelMatch(LevelFiles files) : ResumableMapLevel(std::move(files)) { }

    ELevelType LevelType() const override { return ELevelType::Match; }
    ::vistoro::GameType GameType() const override { return ::vistoro::GameType::Match; }

    const MatchTreasuresData& PlayerMatchData() const { return *playerMatchData; }
    int TreasureFindCount() const override
    {
        return playerMatchData ? playerMatchData->GetAllFindCount() : 0;
    } ///< pairs
    int ResidueTreasureCount() const override; ///< without what is held
    /// While the player holds something: its twins.
    std::vector<engine::Ref<engine::Object>> ItemsInReach() const override;
    /// The twin of what is wanted, or else of what was taken last; anything while the player
    /// holds nothing.
    engine::Ref<engine::Object> HintTarget() const override;
    std::vector<std::string> KindsInReach() const override;
    std::string GetItemName(const std::string& name) const override;
    bool IsEverythingFound() const override { return playerMatchData->IsComplete(); }
    void FindItem(const engine::Ref<engine::Object>& item) override;

protected:
    void OnSceneLoaded() override;
    void OnUnLoadLeveled() override;
    const char* ThumbnailAtlas() const override { return "TreasuresAtlas"; }
    int CountPlay() override;
    void BeginAnew() override;

private:
    struct Treasure {
        engine::Ref<engine::Object> object;
        MatchPosData place; ///< as the level's file has it: the record knows the thing by that
    };
    struct ItemData {
        std::string itemName;
        Treasure treasure;
        engine::Vector3 size; ///< scale, when it does not breathe
    };

    void ReadConfig();
    void LoadRandomTreasures();
    void LoadFixedTreasures();
    void LoadTreasure(const std::string& name, const engine::Ref<engine::Object>& parent, const MatchPosData& place);

    void Select(const std::string& name, const Treasure& treasure);
    static void Release(const ItemData& item);
    void OnMatch(const std::string& name, const Treasure& first, const Treasure& second);
    std::vector<engine::Ref<engine::Object>> TwinsOf(const ItemData& item) const;

    std::shared_ptr<const MatchLevelConfig> config;
    std::shared_ptr<MatchTreasuresData> playerMatchData;
    engine::OrderedMap<std::string, std::vector<Treasure>> treasures; // still in the picture, by name
    std::vector<ItemData> selectFindItem; // in the player's hand, the oldest first
};

} // namespace vistoro
