#include "home/challenges/ChallengeFragmentView.h"

#include "data/SimpleRedData.h"
#include "engine/types/Type.h"
#include "home/challenges/ChallengeTypeItem.h"

namespace vistoro {

void ChallengeFragmentView::Describe(engine::Type<ChallengeFragmentView>& type)
{
    type.Base<ViewFragment>();
    type.Field("items", &ChallengeFragmentView::items);
}

void ChallengeFragmentView::OnShow()
{
    ViewFragment::OnShow();
    SimpleRedData::SetIsShowChallengeRed(false);
    RefreshView();
}

void ChallengeFragmentView::RefreshView()
{
    for (const engine::Ref<ChallengeTypeItem>& item : items) {
        item->Show();
    }
}

} // namespace vistoro
