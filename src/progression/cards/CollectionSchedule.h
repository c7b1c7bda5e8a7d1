#pragma once

#include "engine/anim/Tween.h"
#include "engine/scene/Component.h"
#include "engine/types/DateTime.h"
#include "progression/cards/CollectionCard.h"

#include <string>
#include <vector>

namespace engine {
class Image;
class Label;
class RectTransform;
class Slider;
class Sprite;
class Template;
} // namespace engine

namespace vistoro {

/// A card of the season above the place of the track where it is won.
class SeasonCard : public engine::Component {
public:
    static void Describe(engine::Type<SeasonCard>& type);

    void SetData(const std::string& card, int passCount); ///< levels to pass until it is won
    void Refresh(bool isJustWon);
    const engine::Ref<CollectionCard>& Card() const { return card; }

private:
    engine::Ref<CollectionCard> card;
    engine::Ref<engine::Object> effect; ///< shines behind a card that was just won
    engine::Ref<engine::Image> mark;
    engine::Ref<engine::Sprite> showSprite, hidSprite; ///< of the mark: reached, ahead
    engine::Ref<engine::Label> text;
    int passCount = 0;
};

/// The way through a season of cards: a bar, and its cards where they are won.
class CollectionSchedule : public engine::Component {
public:
    static void Describe(engine::Type<CollectionSchedule>& type);

    static std::string CardsToWin(); ///< the number of the season's cards in words, for help texts

    static void FetchPictures(); ///< of the season's cards, for a track that the player is about to see

    void Show(); ///< the season as it is
    void Follow(); ///< to the next season, when that has begun

    // What has come since: the bar grows, and the card that this has won shines once it is settled.

    void HoldBack(const std::string& wonCard); ///< right after the pass was counted; empty: none was won
    engine::Tween AnimationShow();
    engine::Ref<CollectionCard> HeldBack() const;
    void Settle();

private:
    void RefreshUI(const std::string& shiningCard);
    void PlaceCards();
    float Progress() const; ///< 0 to 1, on the track

    engine::Ref<engine::Template> orPeopleImage; ///< a `SeasonCard`
    engine::Ref<engine::RectTransform> pointFather; ///< as long as the track
    engine::Ref<engine::Slider> slider;
    engine::Ref<engine::Label> countText;
    engine::Ref<engine::Object> text; ///< shows when there is nothing left to win
    engine::Ref<engine::Object> fullText; ///< takes the place of all this when there are no cards left

    std::vector<engine::Ref<SeasonCard>> cards;
    std::vector<float> places; // of the season's cards, from the start of the track
    float cardScale = 1;
    std::string heldBack; // the name of a card
    engine::DateTime shownSeason; // its beginning
};

} // namespace vistoro
