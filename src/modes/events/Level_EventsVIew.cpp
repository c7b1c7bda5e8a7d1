#include "modes/events/Level_EventsVIew.h"

#include "core/EventMgr.h"
#include "core/MusicManager.h"
#include "core/ViewAttribute.h"
#include "core/ViewMgr.h"
#include "data/AllConfigManager.h"
#include "data/EventsRemoteConfig.h"
#include "data/GameConfig.h"
#include "engine/app/Clock.h"
#include "engine/text/Label.h"
#include "engine/types/Type.h"
#include "engine/ui/Image.h"
#include "hud/LevelClock.h"
#include "hud/LevelEndBackView.h"
#include "level/LevelEvents.h"
#include "level/LevelManager.h"
#include "modes/events/EventsLevelAndUI.h"
#include "modes/events/EventsLevelEndView.h"
#include "modes/events/LevelExitView.h"
#include "modes/events/ProgressPoints.h"

namespace vistoro {

void Level_EventsVIew::Describe(engine::Type<Level_EventsVIew>& type)
{
    type.Base<PictureLevelView>();
    type.Attribute(ViewAttribute("Views/Level_EventsVIew"));
    type.Field("stars", &Level_EventsVIew::stars);
    type.Field("goldenStar", &Level_EventsVIew::goldenStar);
    type.Field("greyStar", &Level_EventsVIew::greyStar);
    type.Field("timingText", &Level_EventsVIew::timingText);
    type.Field("progressPoints", &Level_EventsVIew::progressPoints);
}

MapLevelEvents& Level_EventsVIew::Level() const
{
    return *dynamic_cast<EventsLevelAndUI&>(*Shell()).MapLevel();
}

void Level_EventsVIew::OnShow(const ViewDatas& datas)
{
    PictureLevelView::OnShow(datas);
    EventMgr::Instance().AddListener<EventsPassEvent>({ this, &Level_EventsVIew::OnPass });
    EventMgr::Instance().Raise(PropBarShowPropTypeEvent(PropType::MagnifiersProp, false));
    progressPoints->Init(Level().LevelCount(), Level().CurLevelIndex() + 1);
    LevelManager::Instance()->TryStartPropertyHintTime();
    run = EventsLevelsDataMgr::Instance().BeginRun();
    time = 0;
    ShowTime();
}

// The bar.

void Level_EventsVIew::InstanceItems()
{
    std::vector<std::string> kinds;
    for (const auto& [kind, count] : Level().MissingByKind()) {
        kinds.push_back(kind);
    }
    ShowBar(kinds);
    for (const Entry& entry : Bar()->GetItemList()) {
        entry->SetLook({ Level().MissingByKind().At(entry->ItemId()) });
    }
}

void Level_EventsVIew::RefreshItems(const std::string& kind, const engine::Vector2& place, engine::Action success, bool)
{
    if (Level().ResidueTreasureCount() == 0 && Level().CurLevelIndex() + 1 == Level().LevelCount()) {
        EventsLevelsDataMgr::Instance().EndRun(run, Stars()); // before it flies: a game that is killed loses no chest
    }
    const Entry entry = Bar()->GetTreasureItemsUI(kind);
    if (!entry) {
        success();
        return;
    }
    const int left = Level().MissingByKind().At(kind);
    FlyToEntry(entry, place, { this, [this, entry, left, success = std::move(success)] {
                                  MusicManager::Instance()->PlayEffectMusic(ESoundType::TreasureCollect);
                                  if (entry) {
                                      entry->SetLook({ left });
                                      StartRoutine(Settle(entry, left));
                                  }
                                  success();
                              } });
}

engine::Task<> Level_EventsVIew::Settle(Entry entry, int left)
{
    const float bounce = entry->DoScaleAnimation();
    co_await engine::Seconds(bounce);
    if (left == 0 && entry) { // the next level's bar may be there by now
        Bar()->RemoveEntry(entry);
    }
}

void Level_EventsVIew::SetCompletemapText()
{
    ShowProgress(Level().TreasureFindCount(), Level().AllShowTreasureCount());
}

void Level_EventsVIew::RefreshDataAtNext()
{
    progressPoints->SetProgress(Level().CurLevelIndex() + 1);
    ShowTitle();
    SetCompletemapText();
    InstanceItems();
    Bar()->ViewMoveToLeft();
    UpBanner();
    LevelManager::Instance()->TryStartPropertyHintTime();
}

// The run against the clock.

int Level_EventsVIew::StarsFor(int minutes)
{
    const auto config = GameConfig::GetConfig<EventsRemoteConfig>();
    return minutes >= config->events_two_chest_rewards ? 1 : minutes < config->events_highest_reward ? 3 : 2;
}

int Level_EventsVIew::Stars() const
{
    return StarsFor(static_cast<int>(time) / 60);
}

void Level_EventsVIew::OnUpdate()
{
    PictureLevelView::OnUpdate();
    if (LevelScreen::IsWatched() && Level().ResidueTreasureCount() > 0) {
        const auto shown = static_cast<int>(time);
        time += engine::Clock::Step();
        if (static_cast<int>(time) != shown) {
            ShowTime();
        }
    }
}

void Level_EventsVIew::ShowTime()
{
    timingText->SetText(LevelClock::GetTimeString(static_cast<float>(time)));
    int left = Stars();
    for (const engine::Ref<engine::Image>& star : stars) {
        star->SetSprite(left-- > 0 ? goldenStar : greyStar);
    }
}

void Level_EventsVIew::ReportExit() const
{
    Level().ReportEnd(false);
    PictureLevelView::ReportExit();
}

void Level_EventsVIew::OnPass(const EventsPassEvent& event)
{
    progressPoints->SetProgress(Level().LevelCount() + 1);
    const EventsLevelEnd end { static_cast<int>(time), Stars(), run.chests, event.sceneId };
    LevelEndBackView::Cover(
        [end] { ViewMgr::Instance()->ShowView<EventsLevelEndView>({ .data = ViewDatas::Of(end) }); });
}

const engine::TypeInfo& Level_EventsVIew::PauseView() const
{
    return engine::TypeOf<LevelExitView>();
}

} // namespace vistoro
