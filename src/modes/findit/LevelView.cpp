#include "modes/findit/LevelView.h"

#include "core/EventMgr.h"
#include "core/GameLog.h"
#include "core/MusicManager.h"
#include "core/ScreenNamed.h"
#include "core/ViewAttribute.h"
#include "core/ViewMgr.h"
#include "data/GameConfig.h"
#include "data/GameGlobalData.h"
#include "data/GuideData.h"
#include "data/NativeDataManager.h"
#include "data/NewRadarConfig.h"
#include "engine/scene/Template.h"
#include "engine/types/Type.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/RectTransform.h"
#include "hud/CollectTip.h"
#include "level/AreaTipEvents.h"
#include "level/LevelManager.h"
#include "modes/findit/ComboConfig.h"
#include "modes/findit/ComboViewUI.h"
#include "modes/findit/FinditLevelAndUI.h"
#include "progression/quests/QuestEvents.h"
#include "props/AreaTipManager.h"

#include <algorithm>

namespace vistoro {

using engine::Object;
using engine::Ref;

namespace {

constexpr int SmallestCombo = 3;
constexpr float ComboHeight = -318; // from the top, canvas units: below the coins that a level pays

} // namespace

void LevelView::Describe(engine::Type<LevelView>& type)
{
    type.Base<PictureLevelView>();
    type.Attribute(ViewAttribute("Views/LevelView"));
    type.Field("comboViewUI", &LevelView::comboViewUI);
    type.Field("miniMap", &LevelView::miniMap);
}

MapLevelFindIt& LevelView::Level() const
{
    return *dynamic_cast<FinditLevelAndUI&>(*Shell()).MapLevel();
}

void LevelView::OnShow(const ViewDatas& datas)
{
    PictureLevelView::OnShow(datas);
    EventMgr& events = EventMgr::Instance();
    events.AddListener<ComboEventFindItem>({ this, &LevelView::OnCombo });
    events.AddListener<ComboEventFindItemFail>({ this, &LevelView::OnComboFail });
    events.AddListener<OnUnlockStageEvent>({ this, &LevelView::OnUnlockStage });
    events.AddListener<AreaTipRequestTargetItemEvent>({ this, &LevelView::OnEntryWanted });
    events.AddListener<GetRemainTreasureCount>({ this, &LevelView::OnGetRemainTreasureCount });

    if (!GameConfig::GetConfig<NewRadarConfig>()->open_magnifiers_guide
        || NativeDataManager::GetNativeData<GuideData>()->GetIsGlassGuide()) {
        events.Raise(PropBarShowPropTypeEvent(PropType::MagnifiersProp, false));
        LevelManager::Instance()->TryStartPropertyHintTime();
    }
    if (!GameGlobalData::LocalData().HavePassedNoviceGuidance()) {
        SetViewClickable(false);
        ViewMgr::Instance()->ShowView(
            ScreenNamed("NewUserGuideView"), { .closed = { this, [this] { SetViewClickable(true); } } });
    }
}

// The bar.

int LevelView::Missing(const std::string& name) const
{
    const int* all = Level().CurrentLevelData().findItemAndCount.Find(name);
    const auto found = Level().CurrentUserData().FindItemAndCount();
    const auto count = found.find(name);
    return (all ? *all : 0) - (count != found.end() ? count->second : 0);
}

bool LevelView::HasMore(const std::string& name) const
{
    return Missing(name) > 0 && Level().GetItemInUnlockAreaExist(name);
}

void LevelView::InstanceItems()
{
    for (const auto& [name, count] : Level().CurrentLevelData().findItemAndCount) {
        HomeOf(name).push_back(name);
    }
    std::vector<std::string> order;
    for (const auto& names : byArea) {
        order.insert(order.end(), names.begin(), names.end());
    }
    order.insert(order.end(), completeList.begin(), completeList.end());
    ShowBar(order);
    for (const Entry& entry : Bar()->GetItemList()) {
        SetEntryLook(entry);
    }
}

void LevelView::SetEntryLook(const Entry& entry)
{
    entry->SetLook({ Missing(entry->ItemId()), Level().GetItemInUnlockAreaExist(entry->ItemId()) });
}

/// Complete kinds come last; the others stand with the first quarter to open that still holds one.
std::vector<std::string>& LevelView::HomeOf(const std::string& name)
{
    const std::vector<int> areas = Level().GetItemExistAreas(name);
    if (Missing(name) <= 0 || areas.empty()) {
        return completeList;
    }
    const std::vector<int>& opening = Level().CurrentLevelData().unlockArea;
    const auto home = std::find_first_of(opening.begin(), opening.end(), areas.begin(), areas.end());
    return byArea[std::min(static_cast<std::size_t>(home - opening.begin()), byArea.size() - 1)];
}

/// One that has to wait for a closed quarter is the first of those: the player knows it.
void LevelView::SortIn(const std::string& name)
{
    std::vector<std::string>& home = HomeOf(name);
    if (std::find(home.begin(), home.end(), name) != home.end()) {
        return;
    }
    for (auto& names : byArea) {
        std::erase(names, name);
    }
    home.insert(&home == &completeList ? home.end() : home.begin(), name);
}

std::string LevelView::Follower(const std::string& name) const
{
    std::vector<std::string> order;
    for (const auto& names : byArea) {
        order.insert(order.end(), names.begin(), names.end());
    }
    order.insert(order.end(), completeList.begin(), completeList.end());
    const auto place = std::find(order.begin(), order.end(), name);
    return place == order.end() || place + 1 == order.end() ? std::string() : *(place + 1);
}

void LevelView::RefreshItems(const std::string& name, const engine::Vector2& clickPos, engine::Action success, bool)
{
    const Entry entry = Bar()->GetTreasureItemsUI(name);
    if (!entry) {
        success(); // the bar is not built yet
        return;
    }
    const double seconds = FlyToEntry(entry, clickPos, [success = std::move(success)] {
        MusicManager::Instance()->PlayEffectMusic(ESoundType::TreasureCollect);
        success();
    });
    StartRoutine(SettleEntry(name, seconds, !HasMore(name)));
}

/// When the find lands its entry changes and bounces. With the last of its kind (one before may land while that
/// still flies) it goes where it belongs now.
engine::Task<> LevelView::SettleEntry(std::string name, double delay, bool isLast)
{
    co_await engine::Seconds(delay);
    const Entry entry = Bar()->GetTreasureItemsUI(name);
    if (Level().IsPassed()) {
        entry->SetLook({}); // the map's record counts the next play already
        entry->DoScaleAnimation();
        co_return;
    }
    SetEntryLook(entry);
    const float bounce = entry->DoScaleAnimation();
    co_await engine::Seconds(bounce);

    const bool leaves = isLast && !HasMore(name); // a quarter may have opened meanwhile
    if (leaves && !entry->IsMoveAnimation) {
        SortIn(name);
        Bar()->MoveEntry(entry, Bar()->GetTreasureItemsUI(Follower(name)));
    }
}

void LevelView::OnUnlockStage(const OnUnlockStageEvent&)
{
    for (const Entry& entry : Bar()->GetItemList()) {
        SetEntryLook(entry);
    }
}

std::vector<int> LevelView::HintedAreas(const std::string& name) const
{
    const bool isWanted = AreaTipManager::GetAreaTipEnable() && Missing(name) > 0;
    return isWanted ? Level().GetItemExistAreas(name) : std::vector<int>();
}

void LevelView::OnEntryWanted(const AreaTipRequestTargetItemEvent& event)
{
    UpBanner();
    Bar()->ViewMoveToLeft();
    std::vector<Entry> entries = Bar()->GetItemList();
    std::erase_if(entries, [this](const Entry& entry) { // one without more in reach leaves as its last find lands
        return HintedAreas(entry->ItemId()).empty() || !HasMore(entry->ItemId()) || entry->IsMoveAnimation;
    });
    if (!entries.empty()) {
        const Entry& wanted = entries[std::min(event.itemIndex, entries.size() - 1)];
        event.targets.item = &wanted->GetObject();
        Bar()->ToLocation(wanted); // scrolls to it, in case it lies beyond the bar's edge
    }
    event.targets.bubble = &Tip()->GetObject();
    event.targets.miniMap = miniMap;
}

void LevelView::OnGetRemainTreasureCount(const GetRemainTreasureCount& event)
{
    event.getRemainTreasureCountAction(Level().GetPassLevelNeedFindCount() - Level().TreasureFindCount());
}

// Feedback.

bool LevelView::ShowsProgressAt(const engine::Vector2& pixel) const
{
    return PictureLevelView::ShowsProgressAt(pixel)
        || (miniMap->IsActive() && engine::RectTransform::Of(miniMap)->ContainsScreenPoint(pixel));
}

void LevelView::SetCompletemapText()
{
    const int needed = Level().HasPassed() ? Level().GetPassLevelNeedFindCount() : Level().GetUnlockAreaItemCount();
    ShowProgress(Level().TreasureFindCount(), needed);
}

void LevelView::OnCombo(const ComboEventFindItem&)
{
    if (!GameConfig::GetConfig<ComboConfig>()->open_function || ++comboCount < SmallestCombo) {
        return;
    }
    engine::Destroy(combo); // the last one may still show its number
    combo = engine::Instantiate(comboViewUI, Ref<Object>(&GetObject()));
    engine::RectTransform::Of(combo)->SetAnchoredPosition({ 0, ComboHeight - engine::Canvas::NotchHeight() });
    combo->GetComponent<ComboViewUI>()->Show(comboCount, SmallestCombo);
}

bool LevelView::MayLeave() const
{
    if (GameGlobalData::LocalData().HavePassedNoviceGuidance()) {
        return true;
    }
    GameLog::LogWarning("新手引导中，不能退出关卡");
    return false;
}

} // namespace vistoro
