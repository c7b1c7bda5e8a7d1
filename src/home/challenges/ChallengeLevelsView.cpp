#include "home/challenges/ChallengeLevelsView.h"

#include "content/GameAssetMgr.h"
#include "core/GameDefine.h"
#include "core/ViewAttribute.h"
#include "core/ViewMgr.h"
#include "engine/scene/Template.h"
#include "engine/text/Label.h"
#include "engine/text/LocalizedLabel.h"
#include "engine/types/Type.h"
#include "engine/ui/ScrollView.h"
#include "home/BackgroundView.h"
#include "home/challenges/ChallengeLevel.h"
#include "modes/challenge/ChallengeRoad.h"
#include "modes/challenge/ChallengeTypeItemData.h"

namespace vistoro {

void ChallengeLevelsView::Describe(engine::Type<ChallengeLevelsView>& type)
{
    type.Base<ViewBase>();
    type.Attribute(ViewAttribute("Views/ChallengeLevelsView"));
    type.Field("text", &ChallengeLevelsView::text);
    type.Field("list", &ChallengeLevelsView::list);
    type.Field("cells", &ChallengeLevelsView::cells);
    type.Field("cell", &ChallengeLevelsView::cell);
    type.Field("comingSoon", &ChallengeLevelsView::comingSoon);
    type.Operation("Back", &ChallengeLevelsView::Back);
}

void ChallengeLevelsView::OnShow(const ViewDatas& datas)
{
    ViewBase::OnShow(datas);
    ShowLevels(datas.Get<ChallengeType>(0));
    StartRoutine(ScrollTo(datas.Get<int>(1)));
}

void ChallengeLevelsView::ShowLevels(ChallengeType type)
{
    engine::LocalizedLabel::Write(text, [type] { return ChallengeTypeItemData::GetChallengeTypeTitle(type); });
    for (const engine::Ref<engine::Object>& old : cells->Children()) {
        engine::Destroy(old);
    }
    for (int i = 0; i < ChallengeRoad::LevelCount(type); ++i) {
        engine::Instantiate(cell, cells)
            ->GetComponent<ChallengeLevel>()
            ->ReFreshData(ChallengeLevelResourceData::GetChallengeLevelResourceData(type, i));
    }
    engine::Instantiate(comingSoon, cells);
}

engine::Task<> ChallengeLevelsView::ScrollTo(int level)
{
    co_await engine::Frames(2); // until the cells have their places
    const int last = static_cast<int>(cells->Children().size()) - 1;
    list->SetVerticalPosition(last > 0 ? 1 - static_cast<float>(level) / static_cast<float>(last) : 1);
}

void ChallengeLevelsView::Back()
{
    CloseSelf();
    ViewMgr::Instance()->ShowView<BackgroundView>();
}

void ChallengeLevelsView::OnClose()
{
    ViewBase::OnClose();
    GameAssetMgr::Instance()->UnloadAssetBundleByCategory(GameDefine::ABCategory_ChallengeThumbnail);
}

} // namespace vistoro
