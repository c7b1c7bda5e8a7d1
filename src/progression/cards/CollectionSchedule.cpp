#include "progression/cards/CollectionSchedule.h"

#include "content/ResourceSubstitutionManager.h"
#include "core/EngineExtensions.h"
#include "core/ILUtil.h"
#include "data/NativeDataManager.h"
#include "data/WhereIsItemViewData.h"
#include "engine/anim/Tween.h"
#include "engine/scene/Template.h"
#include "engine/text/Label.h"
#include "engine/types/Format.h"
#include "engine/types/Type.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Slider.h"

#include <algorithm>

namespace vistoro {

namespace {

constexpr float GrowSeconds = 0.75f;
constexpr float FirstPlace = 114; // beside the count at the start
constexpr float CardWidth = 190; // with the gap to the next one

std::shared_ptr<WhereIsItemViewData> Season()
{
    return NativeDataManager::GetNativeData<WhereIsItemViewData>();
}

} // namespace

// A card on the track.

void SeasonCard::Describe(engine::Type<SeasonCard>& type)
{
    type.Base<engine::Component>();
    type.Field("card", &SeasonCard::card);
    type.Field("effect", &SeasonCard::effect);
    type.Field("mark", &SeasonCard::mark);
    type.Field("showSprite", &SeasonCard::showSprite);
    type.Field("hidSprite", &SeasonCard::hidSprite);
    type.Field("text", &SeasonCard::text);
}

void SeasonCard::SetData(const std::string& name, int passes)
{
    passCount = passes;
    text->SetText(std::to_string(passes));
    card->SetData(name);
}

void SeasonCard::Refresh(bool isJustWon)
{
    card->Refresh();
    EngineExtensions::UpdateActive(effect, isJustWon);
    mark->SetSprite(Season()->GetCollectionProgress() < passCount ? hidSprite : showSprite);
}

// The track.

void CollectionSchedule::Describe(engine::Type<CollectionSchedule>& type)
{
    type.Base<engine::Component>();
    type.Field("orPeopleImage", &CollectionSchedule::orPeopleImage);
    type.Field("pointFather", &CollectionSchedule::pointFather);
    type.Field("slider", &CollectionSchedule::slider);
    type.Field("countText", &CollectionSchedule::countText);
    type.Field("text", &CollectionSchedule::text);
    type.Field("fullText", &CollectionSchedule::fullText);
}

std::string CollectionSchedule::CardsToWin()
{
    const auto season = Season();
    return season->IsAlbumFull()
        ? ILUtil::Translate("tobble_full")
        : engine::FormatLoaded(ILUtil::Translate("tobble_help5"), season->showCollectionCard.size());
}

void CollectionSchedule::FetchPictures()
{
    for (const std::string& card : Season()->showCollectionCard) {
        const auto asset = ResourceSubstitutionManager::Instance().GetCardAssets(card);
        if (asset && asset->IsAvailable()) { // a download can wait until somebody sees the card
            asset->GetThumbnailAsset({});
        }
    }
}

void CollectionSchedule::Follow()
{
    if (Season()->startTime != shownSeason) {
        Show();
    }
}

void CollectionSchedule::Show()
{
    const auto season = Season();
    shownSeason = season->startTime;
    const std::vector<std::string>& names = season->showCollectionCard;
    while (cards.size() < names.size()) {
        const engine::Ref<engine::Object> card = engine::Instantiate(orPeopleImage, &pointFather->GetObject());
        cards.push_back(card->GetComponent<SeasonCard>());
    }
    PlaceCards();
    const float direction = pointFather->Pivot().x == 1 ? -1.0f : 1.0f; // it may run from the right
    for (std::size_t i = 0; i < cards.size(); ++i) {
        const bool isUsed = i < names.size();
        cards[i]->GetObject().SetActive(isUsed);
        if (isUsed) {
            cards[i]->GetTransform().SetLocalPosition({ direction * places[i], 0, 0 });
            cards[i]->GetTransform().SetLocalScale({ cardScale, cardScale, 1 });
            cards[i]->SetData(names[i], season->GetPassCount(i));
        }
    }
    engine::KillTweens(slider);
    slider->SetValue(Progress());
    RefreshUI({});
}

/// Each stands where its passes are on the track, unless another one is in the way.
void CollectionSchedule::PlaceCards()
{
    const auto season = Season();
    const std::size_t count = season->showCollectionCard.size();
    const float length = pointFather->Size().x;
    const float gap =
        count < 2 ? CardWidth : std::min(CardWidth, (length - FirstPlace) / static_cast<float>(count - 1));
    cardScale = gap / CardWidth;
    places.assign(count, length);
    for (std::size_t i = 0; i + 1 < count; ++i) {
        const auto passes = static_cast<float>(season->GetPassCount(i));
        const float nearest = i == 0 ? FirstPlace : places[i - 1] + gap;
        const float furthest = length - gap * static_cast<float>(count - 1 - i);
        const float place = length * passes / static_cast<float>(std::max(season->GetAllCardPassCount(), 1));
        places[i] = std::clamp(place, std::min(nearest, furthest), furthest);
    }
}

void CollectionSchedule::HoldBack(const std::string& wonCard)
{
    heldBack = wonCard;
    if (const auto card = HeldBack()) {
        card->HoldBack(true);
    }
}

engine::Ref<CollectionCard> CollectionSchedule::HeldBack() const
{
    const std::vector<std::string>& names = Season()->showCollectionCard;
    const auto place = static_cast<std::size_t>(std::ranges::find(names, heldBack) - names.begin());
    return place < std::min(names.size(), cards.size()) ? cards[place]->Card() : nullptr;
}

engine::Tween CollectionSchedule::AnimationShow()
{
    return engine::Animate(slider, &engine::Slider::Value, &engine::Slider::SetValue, Progress(), GrowSeconds);
}

void CollectionSchedule::Settle()
{
    if (const auto card = HeldBack()) {
        card->HoldBack(false);
    }
    RefreshUI(std::exchange(heldBack, {}));
}

void CollectionSchedule::RefreshUI(const std::string& shiningCard)
{
    const auto season = Season();
    countText->SetText(std::to_string(season->collectionProgress));
    const std::vector<std::string>& names = season->showCollectionCard;
    for (std::size_t i = 0; i < std::min(cards.size(), names.size()); ++i) {
        cards[i]->Refresh(names[i] == shiningCard);
    }
    const bool isComplete = season->GetCollectionProgress() >= season->GetAllCardPassCount();
    EngineExtensions::UpdateActive(text, isComplete && !names.empty());
    EngineExtensions::UpdateActive(fullText, names.empty() && season->IsAlbumFull());
    EngineExtensions::UpdateActive(countText->GetObject().Parent(), !names.empty());
    slider->GetObject().SetActive(!isComplete);
}

/// The bar reaches a card with its last pass, wherever the card stands.
float CollectionSchedule::Progress() const
{
    const auto season = Season();
    const int progress = season->GetCollectionProgress();
    int passes = 0;
    float place = 0;
    for (std::size_t i = 0; i < places.size(); ++i) {
        const int next = season->GetPassCount(i);
        if (progress < next) {
            const float part = static_cast<float>(progress - passes) / static_cast<float>(next - passes);
            return (place + (places[i] - place) * part) / pointFather->Size().x;
        }
        passes = next;
        place = places[i];
    }
    return 1;
}

} // namespace vistoro
