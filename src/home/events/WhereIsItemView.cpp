#include "home/events/WhereIsItemView.h"

#include "content/WhereIsAssetAndCard.h"
#include "core/CoroutineTools.h"
#include "core/EngineExtensions.h"
#include "core/ViewMgr.h"
#include "data/NativeDataManager.h"
#include "data/WhereIsItemViewData.h"
#include "engine/text/Label.h"
#include "engine/types/Type.h"
#include "engine/ui/Button.h"
#include "home/BackgroundView.h"
#include "modes/OpenLevel.h"
#include "modes/whereis/WhereIsEntrance.h"
#include "modes/whereis/WhereIsTipView.h"
#include "progression/cards/CollectionSchedule.h"
#include "services/Analytics.h"

namespace vistoro {

void WhereIsItemView::Describe(engine::Type<WhereIsItemView>& type)
{
    type.Base<engine::Component>();
    type.Field("countDownText", &WhereIsItemView::countDownText);
    type.Field("schedule", &WhereIsItemView::schedule);
    type.Field("playButton", &WhereIsItemView::playButton);
    type.Field("tipButton", &WhereIsItemView::tipButton);
}

void WhereIsItemView::OnCreate()
{
    playButton->onClick.Add({ this, &WhereIsItemView::OnPlayButtonClick });
    tipButton->onClick.Add({ this, &WhereIsItemView::OnTipButtonClick });
    WhereIsCardAsset::TryDownLoadAllShowWhereIsCardAsset();
}

void WhereIsItemView::Show()
{
    if (!whereIsAssetAndCard) {
        whereIsAssetAndCard = WhereIsAssetAndCard::GetRandomWhereIsAssetAndCard();
    }
    if (whereIsAssetAndCard) {
        whereIsAssetAndCard->TryDownLoad();
    }
    ThisUpdate(); // may begin a season
    CoroutineTools::Instance()->AddPerSecondUpdateFunction({ this, &WhereIsItemView::ThisUpdate });
    schedule->Show();
}

void WhereIsItemView::Close()
{
    CoroutineTools::Instance()->RemovePerSecondUpdateFunction({ this, &WhereIsItemView::ThisUpdate });
}

void WhereIsItemView::ThisUpdate()
{
    if (!ViewMgr::Instance()->IsViewShow<BackgroundView>()) {
        return; // a level counts for the season in which it began
    }
    const auto season = NativeDataManager::GetNativeData<WhereIsItemViewData>();
    countDownText->SetText(season->RefreshCountDown());
    EngineExtensions::UpdateActive(countDownText->GetObject().Parent(), !season->IsAlbumFull());
    schedule->Follow();
}

void WhereIsItemView::OnTipButtonClick()
{
    ViewMgr::Instance()->ShowView<WhereIsTipView>();
}

void WhereIsItemView::OnPlayButtonClick()
{
    if (!whereIsAssetAndCard) {
        return;
    }
    const auto level = WhereIsEntrance(whereIsAssetAndCard);
    Analytics::SelectContent(level->Place());
    OpenLevel(level,
        { .opening = { this, [this] { whereIsAssetAndCard.reset(); } },
            .failed = { this, &WhereIsItemView::Show } }); // home stays open until a level shows
}

} // namespace vistoro
