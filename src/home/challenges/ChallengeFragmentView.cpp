#include "home/challenges/ChallengeFragmentView.h"

#include "core/CoreEvents.h"
#include "core/EventMgr.h"
#include "data/SimpleRedData.h"
#include "engine/types/Type.h"
#include "home/challenges/ChallengeTypeItem.h"
#include "modes/challenge/ChallengeRoad.h"

namespace vistoro {

namespace {

/// The next level of each kind is here before the player asks for it.
void FetchNextLevels()
{
    using Data = ChallengeLevelResourceData;
    for (const ChallengeType type :
        { ChallengeType::Balloon, ChallengeType::Diamond, ChallengeType::Puppies, ChallengeType::Thief }) {
        if (const auto next = Data::GetChallengeLevelResourceData(type, ChallengeRoad::NextLevel(type))) {
            next->TryDownLoad();
        }
    }
}

} // namespace

void ChallengeFragmentView::Describe(engine::Type<ChallengeFragmentView>& type)
{
    type.Base<ViewFragment>();
    type.Field("items", &ChallengeFragmentView::items);
}

void ChallengeFragmentView::OnInitView(const engine::Ref<ViewBase>& parent)
{
    ViewFragment::OnInitView(parent);
    EventMgr::Instance().AddListener<EventConfigUpdate>({ this, &ChallengeFragmentView::OnConfigUpdate });
    EventMgr::Instance().AddListener<EventRestoreProgress>({ this, [this](const auto&) { Renew(); } });
    FetchNextLevels();
}

void ChallengeFragmentView::OnConfigUpdate(const EventConfigUpdate& event)
{
    if (event.levelType == ELevelType::Challenge) {
        Renew();
    }
}

void ChallengeFragmentView::Renew()
{
    FetchNextLevels();
    RefreshView();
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
