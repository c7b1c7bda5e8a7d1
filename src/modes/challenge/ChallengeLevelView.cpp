#include "modes/challenge/ChallengeLevelView.h"

#include "core/ScreenNamed.h"
#include "core/ViewAttribute.h"
#include "core/ViewMgr.h"
#include "engine/text/Label.h"
#include "engine/types/Type.h"
#include "engine/ui/Image.h"
#include "hud/LevelClock.h"
#include "hud/LevelEndBackView.h"
#include "modes/challenge/ChallengeDescriptionView.h"
#include "modes/challenge/ChallengeFailView.h"
#include "modes/challenge/ChallengeGameExitView.h"
#include "modes/challenge/ChallengeLevelAndUI.h"
#include "modes/challenge/ChallengeRoad.h"
#include "modes/challenge/ChallengeSucceedView.h"
#include "modes/challenge/ChallengeTypeItemData.h"
#include "services/Analytics.h"

namespace vistoro {

namespace {

constexpr double UntilSuccess = 1; // seconds after the last find

} // namespace

void ChallengeLevelView::Describe(engine::Type<ChallengeLevelView>& type)
{
    type.Base<TimedLevelView>();
    type.Attribute(ViewAttribute("Views/ChallengeLevelView"));
    type.Field("typeText", &ChallengeLevelView::typeText);
    type.Field("cheer", &ChallengeLevelView::cheer);
    type.Operation("OnSettings", &ChallengeLevelView::OnSettings);
}

engine::Ref<ChallengeLevelView> ChallengeLevelView::Running()
{
    return dynamic_cast<ChallengeLevelView*>(Current().Get());
}

MapLevelChallenge& ChallengeLevelView::Level() const
{
    return *dynamic_cast<ChallengeLevelAndUI&>(*Shell()).MapLevel();
}

void ChallengeLevelView::OnShow(const ViewDatas& datas)
{
    TimedLevelView::OnShow(datas);
    const ChallengeLevelResourceData& level = *Level().Data();
    levelNameText->SetText(
        ChallengeTypeItemData::GetChallengeTypeTutorialTitle(level.ChallengeType(), level.Index() + 1));
    typeText->SetText(ChallengeTypeItemData::GetGetChallengeItemName(level.ChallengeType()));
    countedImage->SetSprite(ChallengeTypeItemData::Of(level.ChallengeType()).mainSprite);
    BeginClock(static_cast<float>(Level().LevelTime()));
    SetCompletemapText();
    ViewMgr::Instance()->ShowView<ChallengeDescriptionView>(
        { .opened = [](const auto& rules) { rules->GetObject().MoveToBack(); }, // the curtain is still closed
            .closed = { Clock().Get(), &LevelClock::ContinueTime } });
}

void ChallengeLevelView::SetCompletemapText()
{
    ShowCount(Level().TreasureFindCount(), Level().FindAllCount());
}

void ChallengeLevelView::RefreshItems(
    const std::string& name, const engine::Vector2& place, engine::Action success, bool)
{
    if (!Level().AreBalloons()) {
        ShowEffect(Level().GetThumbnailSprite(name), place);
    }
    success();
}

const engine::TypeInfo& ChallengeLevelView::ExitView() const
{
    return engine::TypeOf<ChallengeGameExitView>();
}

void ChallengeLevelView::OnSettings()
{
    ShowOver(ScreenNamed("SettingView"), ViewDatas::Of(Analytics::ESettingSource::game_pause));
}

void ChallengeLevelView::OnTimeOut()
{
    Level().StopFinding();
    ViewMgr::Instance()->ShowView<ChallengeFailView>();
}

void ChallengeLevelView::AddTime()
{
    ++Level().revive;
    Level().GoOnFinding();
    Clock()->AddTime();
}

void ChallengeLevelView::OnComplete()
{
    ReportEnd(Analytics::LevelResult::success);
    const engine::Ref<ChallengeLevelResourceData> level = Level().Data();
    const bool isNew = level->Index() >= ChallengeRoad::Passed(level->ChallengeType());
    ChallengeRoad::SetPassed(*level); // before anything is shown, so that nothing can take it away
    StartRoutine(ShowSuccess(level, isNew));
}

/// The last balloon bursts before the player's eyes, and the last thing lands.
engine::Task<> ChallengeLevelView::ShowSuccess(engine::Ref<ChallengeLevelResourceData> level, bool isNew)
{
    cheer->SetActive(true);
    co_await engine::Seconds(UntilSuccess);
    const auto show = [level, isNew] {
        ViewMgr::Instance()->ShowView<ChallengeSucceedView>({ .data = ViewDatas::Of(level, isNew) });
    };
    LevelEndBackView::Cover(show);
}

void ChallengeLevelView::ReportEnd(Analytics::LevelResult result) const
{
    const double time = Clock()->TotalTime();
    Analytics::LevelEnd(Level().Place(), result, time, time, Level().revive);
}

} // namespace vistoro
