#include "progression/cards/WhereIsCollectionView.h"

#include "core/CoroutineTools.h"
#include "core/EngineExtensions.h"
#include "core/ViewAttribute.h"
#include "data/AllConfigManager.h"
#include "data/NativeDataManager.h"
#include "data/WhereIsItemViewData.h"
#include "engine/async/Task.h"
#include "engine/scene/Template.h"
#include "engine/text/Label.h"
#include "engine/text/LocalizedLabel.h"
#include "engine/types/Type.h"
#include "progression/cards/CollectionSchedule.h"

namespace vistoro {

namespace {

constexpr int MostCardsToCome = 40;
constexpr double TipSeconds = 2;

} // namespace

void WhereIsCollectionView::Describe(engine::Type<WhereIsCollectionView>& type)
{
    type.Base<ViewBase>();
    type.Attribute(ViewAttribute("Views/WhereIsCollectionView"));
    type.Field("collectionCardFather", &WhereIsCollectionView::collectionCardFather);
    type.Field("orCollectionCard", &WhereIsCollectionView::orCollectionCard);
    type.Field("collectionSchedule", &WhereIsCollectionView::collectionSchedule);
    type.Field("countDownText", &WhereIsCollectionView::countDownText);
    type.Field("tipText", &WhereIsCollectionView::tipText);
    type.Field("tipButton", &WhereIsCollectionView::tipButton);
    type.Field("tipBg", &WhereIsCollectionView::tipBg);
    type.Operation("OnTipButtonClick", &WhereIsCollectionView::OnTipButtonClick);
}

void WhereIsCollectionView::OnShow(const ViewDatas& datas)
{
    ViewBase::OnShow(datas);
    ThisUpdate(); // may begin a season
    CoroutineTools::Instance()->AddPerSecondUpdateFunction({ this, &WhereIsCollectionView::ThisUpdate });
    collectionSchedule->Show();
    if (AllConfigManager::whereIsTypesLevelConfig() != nullptr) { // the list may still be read
        LoadCard();
        SortCard();
    }
    tipBg->SetActive(false);
    engine::LocalizedLabel::Write(tipText, &CollectionSchedule::CardsToWin);
}

void WhereIsCollectionView::OnClose()
{
    ViewBase::OnClose();
    CoroutineTools::Instance()->RemovePerSecondUpdateFunction({ this, &WhereIsCollectionView::ThisUpdate });
}

void WhereIsCollectionView::LoadCard()
{
    const auto season = NativeDataManager::GetNativeData<WhereIsItemViewData>();
    const auto config = AllConfigManager::whereIsTypesLevelConfig();
    int toCome = 0;
    for (const auto& [name, asset] : config->allCard) {
        if (!season->IsCollected(name) && toCome++ >= MostCardsToCome) {
            continue;
        }
        engine::Ref<CollectionCard>& card = allCollectionCard[name];
        if (!card) {
            card = engine::Instantiate(orCollectionCard, collectionCardFather)->GetComponent<CollectionCard>();
            card->SetData(name);
        }
    }
}

void WhereIsCollectionView::SortCard()
{
    int place = 0;
    for (const auto& [name, asset] : AllConfigManager::whereIsTypesLevelConfig()->allCard) {
        const auto card = allCollectionCard.find(name);
        if (card != allCollectionCard.end() && card->second->GetGolden()) {
            card->second->GetObject().SetSiblingIndex(place++);
        }
    }
}

void WhereIsCollectionView::ThisUpdate()
{
    const auto season = NativeDataManager::GetNativeData<WhereIsItemViewData>();
    countDownText->SetText(season->RefreshCountDown());
    EngineExtensions::UpdateActive(countDownText->GetObject().Parent(), !season->IsAlbumFull());
    EngineExtensions::UpdateActive(tipButton, !season->IsAlbumFull());
    collectionSchedule->Follow();
}

void WhereIsCollectionView::OnTipButtonClick()
{
    if (!tipBg->IsActive()) {
        StartRoutine(ShowTip());
    }
}

engine::Task<> WhereIsCollectionView::ShowTip()
{
    tipBg->SetActive(true);
    co_await engine::Seconds(TipSeconds);
    tipBg->SetActive(false);
}

} // namespace vistoro
