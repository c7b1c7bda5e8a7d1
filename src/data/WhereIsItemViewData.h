#pragma once

#include "data/NativeDataBase.h"
#include "engine/types/DateTime.h"

#include <functional>
#include <vector>

namespace vistoro {

/// The cards that Where-is levels win. They come in seasons: each shows a few cards
/// that the player doesn't have yet, to be won one after another.
class WhereIsItemViewData : public NativeDataBase<WhereIsItemViewData> {
public:
    static void Describe(engine::Type<WhereIsItemViewData>& type);

    bool isInitData = false;
    engine::DateTime startTime; ///< of the season
    int collectionProgress = 0; ///< levels passed in it
    std::vector<std::string> showCollectionCard; ///< its cards, in the order in which they are won
    std::vector<std::string> collectionCard; ///< every card ever won
    int passLevelCount = 1; ///< the number of the next Where-is level
    bool isPassNoted = false; ///< one waits for `CountPass`

    void Init() override;

    void RefreshCard(); ///< begins a season
    void RefreshCardCount(); ///< as many cards as the settings say now
    /// Begins the next season when this one is over. What is left of it: "09d 05h 03m", on
    /// the last day "07:04:09".
    std::string RefreshCountDown();
    /// A level was passed. It counts with `CountPass`, before the player's eyes, or else with the next
    /// look at the season: a game that ends in between loses nothing.
    void NotePass();
    std::string CountPass(); ///< the last card that the noted pass has won, or empty
    std::string AddCollectionProgress(); ///< the same for a pass that nobody has noted
    int GetCollectionProgress() const; ///< at most `GetAllCardPassCount`
    int GetAllCardPassCount() const; ///< passes for the whole season
    int GetPassCount(std::size_t card) const; ///< passes until this card of the season
    std::vector<std::string> GetShowCard() const; ///< whose pictures will be needed soon
    void RecoverDataRefreshCard(); ///< after a restore: shows others in place of cards won elsewhere
    void CollectionAllCard();

    bool IsCollected(const std::string& card) const;
    bool IsShown(const std::string& card) const; ///< in this season
    bool IsAlbumFull() const; ///< nothing is left to win, until more cards are published

private:
    std::vector<std::string> GetNoCollectionCard() const;
    void DataVerify();
    void ReplaceCards(const std::function<bool(std::size_t)>& isToGo);

    bool isChecked = false; // against the list of the cards
};

} // namespace vistoro
