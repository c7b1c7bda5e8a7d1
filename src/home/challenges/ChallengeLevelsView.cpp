#include "home/challenges/ChallengeLevelsView.h"

#include "content/GameAssetMgr.h"
#include "core/GameDefine.h"
#include "core/ViewAttribute.h"
#include "core/ViewMgr.h"
#include "engine/async/Routine.h"
#include "engine/async/Task.h"
#include "engine/text/Label.h"
#include "engine/text/LocalizedLabel.h"
#include "engine/types/Type.h"
#include "home/BackgroundView.h"
#include "home/challenges/ChallengeLevel.h"
#include "modes/challenge/ChallengeRoad.h"
#include "modes/challenge/ChallengeTypeItemData.h"

namespace vistoro {

namespace {

/// Not before the list is gone, which fades after its view. Another one may be open by then.
engine::Task<> UnloadPictures(engine::Ref<engine::RecyclingList> list)
{
    const engine::Until isGone([list] { return !list; });
    co_await isGone;
    if (!ViewMgr::Instance()->IsViewShow<ChallengeLevelsView>()) {
        GameAssetMgr::Instance()->UnloadAssetBundleByCategory(GameDefine::ABCategory_ChallengeThumbnail);
    }
}

} // namespace

void ChallengeLevelsView::Describe(engine::Type<ChallengeLevelsView>& type)
{
    type.Base<ViewBase>();
    type.Attribute(ViewAttribute("Views/ChallengeLevelsView"));
    type.Field("text", &ChallengeLevelsView::text);
    type.Field("list", &ChallengeLevelsView::list);
    type.Field("row", &ChallengeLevelsView::row);
    type.Operation("Back", &ChallengeLevelsView::Back);
}

void ChallengeLevelsView::OnShow(const ViewDatas& datas)
{
    ViewBase::OnShow(datas);
    type = datas.Get<ChallengeType>(0);
    engine::LocalizedLabel::Write(text, [type = type] { return ChallengeTypeItemData::GetChallengeTypeTitle(type); });
    // What the player will want soon. All other levels come when they are asked for.
    const int next = ChallengeRoad::NextLevel(type);
    for (const int index : { next, next + 1 }) {
        if (const auto level = ChallengeLevelResourceData::GetChallengeLevelResourceData(type, index)) {
            level->TryDownLoad();
        }
    }
    list->SetSource(this);
    list->Reload();
    list->SetScrollDistance(0);
    list->Reveal(datas.Get<int>(1) / ChallengeRow::LevelsInRow);
    const std::vector<engine::Ref<engine::ListCell>> rows = list->Cells();
    for (auto each = rows.rbegin(); each != rows.rend(); ++each) { // the upper ones first
        dynamic_cast<ChallengeRow&>(**each).HurryPictures();
    }
}

int ChallengeLevelsView::CellCount(engine::RecyclingList&)
{
    return ChallengeRoad::LevelCount(type) / ChallengeRow::LevelsInRow + 1; // one card more than there are levels
}

engine::Ref<engine::ListCell> ChallengeLevelsView::CellFor(engine::RecyclingList&, int index)
{
    const engine::Ref<engine::ListCell> cell = list->TakeCell(row);
    dynamic_cast<ChallengeRow&>(*cell).Show(type, index);
    return cell;
}

void ChallengeLevelsView::Back()
{
    CloseSelf();
    ViewMgr::Instance()->ShowView<BackgroundView>();
}

void ChallengeLevelsView::OnClose()
{
    ViewBase::OnClose();
    engine::Start(UnloadPictures(list));
}

} // namespace vistoro
