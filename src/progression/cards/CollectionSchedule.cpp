#include "progression/cards/CollectionSchedule.h"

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
    Refresh(false);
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
    const int all = season->GetAllCardPassCount();
    const float length = pointFather->Size().x * (pointFather->Pivot().x == 1 ? -1 : 1); // it may run from the right
    for (std::size_t i = 0; i < cards.size(); ++i) {
        const bool isUsed = i < names.size();
        cards[i]->GetObject().SetActive(isUsed);
        if (isUsed) {
            const int passes = season->GetPassCount(i);
            cards[i]->GetTransform().SetLocalPosition(
                { length * static_cast<float>(passes) / static_cast<float>(std::max(all, 1)), 0, 0 });
            cards[i]->SetData(names[i], passes);
        }
    }
    engine::KillTweens(slider);
    slider->SetValue(Progress());
    RefreshUI({});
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

float CollectionSchedule::Progress() const
{
    const int all = Season()->GetAllCardPassCount();
    return all == 0 ? 1 : static_cast<float>(Season()->GetCollectionProgress()) / static_cast<float>(all);
}

} // namespace vistoro
