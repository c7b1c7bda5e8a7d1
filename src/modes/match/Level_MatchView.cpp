#include "modes/match/Level_MatchView.h"

#include "core/EventMgr.h"
#include "core/MusicManager.h"
#include "core/ViewAttribute.h"
#include "core/ViewMgr.h"
#include "data/GameConfig.h"
#include "data/GameGlobalData.h"
#include "engine/types/Type.h"
#include "engine/ui/Button.h"
#include "engine/ui/RectTransform.h"
#include "hud/MatchSelectPoint.h"
#include "level/LevelEvents.h"
#include "level/LevelManager.h"
#include "modes/match/CollectItem.h"
#include "modes/match/MatchLevelAndUI.h"
#include "modes/match/MatchOptimizeRemoteConfig.h"
#include "modes/match/MatchTutorialView.h"

#include <algorithm>

namespace vistoro {

using engine::Ref;

namespace {

constexpr double SecondsUntilRules = 0.5, SecondsUntilPause = 1;

Ref<CollectItem> Pair(const Ref<TreasureItemsUI>& entry)
{
    return dynamic_cast<CollectItem*>(entry.Get());
}

} // namespace

void Level_MatchView::Describe(engine::Type<Level_MatchView>& type)
{
    type.Base<PictureLevelView>();
    type.Attribute(ViewAttribute("Views/Level_MatchView"));
    type.Field("matchSelectPoint", &Level_MatchView::matchSelectPoint);
    type.Field("pauseBtn", &Level_MatchView::pauseBtn);
}

const MapLevelMatch& Level_MatchView::Level() const
{
    return *dynamic_cast<MatchLevelAndUI&>(*Shell()).MapLevel();
}

void Level_MatchView::OnShow(const ViewDatas& datas)
{
    PictureLevelView::OnShow(datas);
    EventMgr::Instance().AddListener<MatchSelectEvent>({ this, &Level_MatchView::OnSelect });
    matchSelectPoint->Show(GameConfig::GetConfig<MatchOptimizeRemoteConfig>()->HoldNumMatch());
    EventMgr::Instance().Raise(PropBarShowPropTypeEvent(PropType::MagnifiersProp, false));
    LevelManager::Instance()->TryStartPropertyHintTime();
    StartRoutine(Begin());
}

engine::Task<> Level_MatchView::Begin()
{
    pauseBtn->SetInteractable(false);
    if (GameGlobalData::LocalData().HaveShowMatchDescriptionPageView()) {
        co_await engine::Seconds(SecondsUntilPause);
    } else {
        co_await engine::Seconds(SecondsUntilRules);
        ViewMgr::Instance()->ShowView<MatchTutorialView>();
    }
    pauseBtn->SetInteractable(true);
}

// The bar.

void Level_MatchView::InstanceItems()
{
    const MatchTreasuresData& data = Level().PlayerMatchData();
    std::vector<std::string> names;
    for (const auto& [name, isMatched] : data.treasuresStateDict) {
        for (int i = isMatched ? 0 : data.GetTreasureNeedCount(name); i > 0; i -= 2) {
            names.push_back(name);
        }
    }
    ShowBar(names);
    for (const Entry& entry : Bar()->GetItemList()) {
        entry->SetLook({ 2 });
    }
}

Ref<CollectItem> Level_MatchView::EntryOf(const std::string& name) const
{
    for (const Entry& entry : Bar()->GetItemList()) {
        if (entry->ItemId() == name && !Pair(entry)->IsMatched()) {
            return Pair(entry);
        }
    }
    return nullptr;
}

void Level_MatchView::OnSelect(const MatchSelectEvent& event)
{
    matchSelectPoint->SetSelectCount(static_cast<int>(event.names.size()));
    for (const Entry& entry : Bar()->GetItemList()) {
        const bool isHeld = std::find(event.names.begin(), event.names.end(), entry->ItemId()) != event.names.end();
        if (Pair(entry)->IsSelected() && !Pair(entry)->IsMatched() && !isHeld) {
            Pair(entry)->OnnMatchRemoveSelect();
        }
    }
    const Ref<CollectItem> newest = event.names.empty() ? nullptr : EntryOf(event.names.back());
    if (newest && !newest->IsSelected()) {
        newest->OnMatchSelect();
        ToFront(newest);
    }
}

void Level_MatchView::ToFront(const Ref<CollectItem>& entry)
{
    const Entry first = Bar()->GetItemList().front();
    if (first != entry && !entry->IsMoveAnimation) {
        Bar()->MoveEntry(entry, first);
    }
    Bar()->ToLocation(entry);
}

void Level_MatchView::RefreshItems(
    const std::string& name, const engine::Vector2& clickPos, engine::Action success, bool isLastOfPair)
{
    const Ref<CollectItem> entry = EntryOf(name);
    if (!entry) {
        success(); // the bar is not built yet
        return;
    }
    if (!isLastOfPair) {
        FlyToEntry(entry, clickPos, [entry] { entry->DoScaleAnimation(); });
        return;
    }
    entry->BeginMatch();
    FlyToEntry(entry, clickPos, [this, entry, success = std::move(success)] {
        MusicManager::Instance()->PlayEffectMusic(ESoundType::TreasureCollect);
        StartRoutine(Complete(entry));
        success();
    });
}

engine::Task<> Level_MatchView::Complete(Ref<CollectItem> entry)
{
    const float seconds = entry->ShowMatch();
    co_await engine::Seconds(seconds);
    Bar()->RemoveEntry(entry);
}

void Level_MatchView::SetCompletemapText()
{
    ShowProgress(Level().TreasureFindCount(), Level().PlayerMatchData().GetAllNeedFindCount());
}

} // namespace vistoro
