#pragma once

#include "core/Singleton.h"
#include "data/NativeDataBase.h"

#include <map>
#include <string>
#include <vector>

namespace vistoro {

struct EventCacheNextMap;

/// How hard a map is, as the level lists say it.
enum class LevelDifficultyType { Easy = 1, Normal = 2, Hard = 3 };

/// The maps that may be drawn for one place of the free list, the next one first.
struct ChooseLevelNativeDataInfo {
    static void Describe(engine::Type<ChooseLevelNativeDataInfo>& type);
    std::vector<std::string> AllRandomLevelIdList;
};

struct ChooseLevelNativeData : NativeDataBase<ChooseLevelNativeData> {
    static void Describe(engine::Type<ChooseLevelNativeData>& type);
    std::map<int, ChooseLevelNativeDataInfo> m_chooseNextLevelDic; ///< by place
};

/// Where the offer to choose stands. A mystery map stays until a choice is made, whichever
/// card the offer is opened from.
struct ChooseLevelViewModel : NativeDataBase<ChooseLevelViewModel> {
    static void Describe(engine::Type<ChooseLevelViewModel>& type);
    void RestData(); ///< the next offer begins afresh

    std::string mysteryMapId; ///< empty: none was drawn
    bool isOpenMysteryMap = false; ///< the player has seen it
    int randomCount = 0; ///< further draws so far
    std::vector<std::string> isSelectedMapIds; ///< chosen once; their cards make no offer any more
};

/// Draws mystery maps for the offer to choose the next free map. Each place of the list has
/// its candidates: maps that were never passed, shuffled by weight, those first that are as
/// hard as the curve wants them there.
class ChooseLevelModel : public Singleton<ChooseLevelModel>, public engine::Tracked {
public:
    void Init() override; ///< from now on the next candidates are downloaded ahead

    /// Whether a map may be a mystery: it is open, and the player has never finished it.
    static bool IsCandidate(const std::string& map);

    /// Takes the next candidate for the place of `left`. Empty: there is none.
    std::string GetNextChooseLevelId(const std::string& left, const std::string& right);
    void ClearChooseLevelData(); ///< a choice was made: the candidates are drawn anew

    // The offer from the card of the map `left`: this map, or a mystery. Where it stands is
    // saved before it is paid for, so nobody pays twice.

    void BeginOffer(const std::string& left); ///< draws a mystery, if none that is worth it waits
    bool Reveal(int price); ///< the mystery; false: the player hasn't as many coins
    enum class Redraw { Done, NotEnoughCoins, NoOtherMap };
    Redraw DrawAgain(const std::string& left, int price); ///< another mystery, seen at once
    void EndOffer(const std::string& selected);

    /// By the curve; `Normal` outside the list.
    static LevelDifficultyType GetDifficultyByLevelIndex(int index);
    /// The pools in the order of the draw: the wanted one, and the other two when the first of
    /// them is the larger one, or when there is nothing else.
    static std::vector<std::string> MergeLevelLists(LevelDifficultyType wanted, const std::vector<std::string>& easy,
        const std::vector<std::string>& normal, const std::vector<std::string>& hard);

private:
    /// The candidates for the place of a map, drawn if there are none (any more).
    static std::vector<std::string>& GetCurrentRandomLevelIdList(
        const std::string& map, const std::vector<std::string>& excluded);
    static std::vector<std::string> Draw(LevelDifficultyType wanted, const std::vector<std::string>& excluded);
    void PreDownloadChooseMapAsset(const EventCacheNextMap& event);
};

} // namespace vistoro
