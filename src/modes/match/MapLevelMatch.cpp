#include "modes/match/MapLevelMatch.h"

#include "core/EventMgr.h"
#include "core/MusicManager.h"
#include "core/SerializeTools.h"
#include "data/GameConfig.h"
#include "data/PlayCountMgr.h"
#include "engine/anim/Tween.h"
#include "level/InteractionItem.h"
#include "level/LevelEvents.h"
#include "level/QueueTaskManager.h"
#include "modes/match/MatchOptimizeRemoteConfig.h"
#include "modes/match/TreasureWhiteBackground.h"

#include <algorithm>

namespace vistoro {

using engine::Object;
using engine::Ref;
using engine::Vector2;
using engine::Vector3;

namespace {

constexpr int HeldLayer = 10000; // above everything in the picture
constexpr float BreathScale = 1.2f, BreathSeconds = 0.618f; // one way

} // namespace

std::string MapLevelMatch::GetItemName(const std::string& name) const
{
    return config ? config->GetItemName(name) : name;
}

// Loading.

void MapLevelMatch::OnSceneLoaded()
{
    ResumableMapLevel::OnSceneLoaded();
    ReadConfig();
    playerMatchData = MatchTreasuresData::GetLevelTreasuresData(MapID(), config);
    InitCamera(config->cameraPos,
        config->orthographicSize > 0 ? config->orthographicSize : MatchLevelConfig().orthographicSize);
    LoadRandomTreasures();
    LoadFixedTreasures();
    KeepItemsOnAnimationsAsSights();
}

void MapLevelMatch::ReadConfig()
{
    config = std::make_shared<const MatchLevelConfig>(
        SerializeTools::JsonStringToObj<MatchLevelConfig>(AdapterText("match_level_config")));
}

void MapLevelMatch::LoadRandomTreasures()
{
    for (const auto& [name, places] : playerMatchData->curRandomTreasuresAndPos) {
        if (!playerMatchData->IsMatched(name)) {
            LoadTreasure(name, SceneObject("RandomTreasures"), places.pos1);
            LoadTreasure(name, SceneObject("RandomTreasures"), places.pos2);
        }
    }
}

void MapLevelMatch::LoadFixedTreasures()
{
    for (const auto& [name, left] : playerMatchData->noFoundFixedTreasuresPosDict) {
        for (const MatchPosData& place : config->fixedTreasures.At(name)) {
            if (std::find(left.begin(), left.end(), place.pos) != left.end()) {
                LoadTreasure(name, SceneObject("Treasures"), place);
            }
        }
    }
}

void MapLevelMatch::LoadTreasure(const std::string& name, const Ref<Object>& parent, const MatchPosData& place)
{
    const Ref<Object> item = PlaceItem(name, parent, place.pos, place.sortingOrder, config->scaling.Find(name));
    item->SetName(name);
    if (const auto tappable = item->FindComponent<InteractionItem>()) {
        tappable->SetInteractionEffect(InteractionEffect::Match);
    }
    treasures[name].push_back({ item, place });
}

void MapLevelMatch::OnUnLoadLeveled()
{
    ResumableMapLevel::OnUnLoadLeveled();
    treasures.clear();
    selectFindItem.clear();
}

int MapLevelMatch::CountPlay()
{
    PlayCountMgr::Instance().TryAddMatchPlayCount(MapID());
    return PlayCountMgr::Instance().GetMatchPlayCount(MapID());
}

void MapLevelMatch::BeginAnew()
{
    playerMatchData = MatchTreasuresData::GetLevelTreasuresData(MapID(), config, true);
    PlayCountMgr::Instance().SetMatchPass(MapID());
    EventMgr::Instance().Raise(OnPassMatchModEvent());
}

// What can be found.

int MapLevelMatch::ResidueTreasureCount() const
{
    std::size_t count = 0;
    for (const auto& [name, list] : treasures) {
        count += list.size();
    }
    return static_cast<int>(count - selectFindItem.size());
}

std::vector<Ref<Object>> MapLevelMatch::TwinsOf(const ItemData& item) const
{
    std::vector<Ref<Object>> twins;
    for (const Treasure& treasure : treasures.At(item.itemName)) {
        if (treasure.object != item.treasure.object) {
            twins.push_back(treasure.object);
        }
    }
    return twins;
}

std::vector<Ref<Object>> MapLevelMatch::ItemsInReach() const
{
    std::vector<Ref<Object>> items;
    for (const ItemData& item : selectFindItem) {
        const std::vector<Ref<Object>> twins = TwinsOf(item);
        items.insert(items.end(), twins.begin(), twins.end());
    }
    if (selectFindItem.empty()) {
        for (const auto& [name, list] : treasures) {
            for (const Treasure& treasure : list) {
                items.push_back(treasure.object);
            }
        }
    }
    return items;
}

Ref<Object> MapLevelMatch::HintTarget() const
{
    if (!selectFindItem.empty()) {
        const auto wanted = std::ranges::find(selectFindItem, WantedKind(), &ItemData::itemName);
        return TwinsOf(wanted != selectFindItem.end() ? *wanted : selectFindItem.back()).front();
    }
    const std::vector<Treasure>* list = treasures.Find(WantedKind());
    if (list == nullptr) {
        list = treasures.Find(playerMatchData->GetARandomTreasuresName());
    }
    return list ? list->front().object : nullptr;
}

std::vector<std::string> MapLevelMatch::KindsInReach() const
{
    std::vector<std::string> kinds;
    for (const auto& [name, list] : treasures) {
        kinds.push_back(name);
    }
    return kinds;
}

// Matching.

void MapLevelMatch::FindItem(const Ref<Object>& item)
{
    const std::string name = item->Name();
    const std::vector<Treasure>* list = treasures.Find(name);
    const auto isTapped = [&](const Treasure& treasure) { return treasure.object == item; };
    const auto isHeld = [&](const ItemData& held) { return isTapped(held.treasure); };
    if (list == nullptr || std::none_of(list->begin(), list->end(), isTapped)
        || std::any_of(selectFindItem.begin(), selectFindItem.end(), isHeld)) {
        return;
    }
    const Treasure tapped = *std::find_if(list->begin(), list->end(), isTapped);

    const QueueLock popupsWait(QueueTaskScenesType::Normal); // until the screen knows what is held
    const auto twin = std::find_if(
        selectFindItem.begin(), selectFindItem.end(), [&](const ItemData& held) { return held.itemName == name; });
    if (twin == selectFindItem.end()) {
        Select(name, tapped);
    } else {
        const ItemData held = *twin;
        selectFindItem.erase(twin);
        Release(held);
        OnMatch(name, held.treasure, tapped);
    }

    std::vector<std::string> names;
    for (const ItemData& held : selectFindItem) {
        names.push_back(held.itemName);
    }
    EventMgr::Instance().Raise(MatchSelectEvent(std::move(names)));
}

void MapLevelMatch::Select(const std::string& name, const Treasure& treasure)
{
    const auto room = static_cast<std::size_t>(GameConfig::GetConfig<MatchOptimizeRemoteConfig>()->HoldNumMatch());
    if (selectFindItem.size() >= room) {
        Release(selectFindItem.front());
        selectFindItem.erase(selectFindItem.begin());
    }
    const Vector3 size = treasure.object->GetTransform().LocalScale();
    selectFindItem.push_back({ name, treasure, size });

    SetOrder(treasure.object, HeldLayer);
    TreasureWhiteBackground::SetTreasureWhiteBackground(treasure.object);
    engine::ScaleTo(treasure.object, size * BreathScale, BreathSeconds).SetLoops(-1, engine::Loop::BackAndForth);
    MusicManager::Instance()->PlayEffectMusic(ESoundType::TreasureClick);
}

/// Puts it back as it was.
void MapLevelMatch::Release(const ItemData& item)
{
    const Ref<Object>& object = item.treasure.object;
    TreasureWhiteBackground::Recycle(object);
    engine::KillTweens(object);
    object->GetTransform().SetLocalScale(item.size);
    SetOrder(object, item.treasure.place.sortingOrder);
}

void MapLevelMatch::OnMatch(const std::string& name, const Treasure& first, const Treasure& second)
{
    std::vector<Treasure>& list = treasures.At(name);
    std::erase_if(
        list, [&](const Treasure& each) { return each.object == first.object || each.object == second.object; });
    if (list.empty()) {
        treasures.Remove(name);
    }
    playerMatchData->FindTreasures(name, first.place.pos, second.place.pos);
    TellFind({ name, { first.object, second.object }, 2, 2, playerMatchData->IsMatched(name) });
}

} // namespace vistoro
