#include "modes/challenge/MapLevelChallenge.h"

#include "core/GameLog.h"
#include "core/SerializeTools.h"
#include "data/ChallengeGameProgress.h"
#include "data/NativeDataManager.h"
#include "data/PlayCountMgr.h"
#include "data/SROptions.h"
#include "engine/app/Random.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Template.h"
#include "level/EliminateManager.h"
#include "level/GameTouchManager.h"
#include "level/InteractionItem.h"
#include "modes/challenge/ChallengeTypeItemData.h"
#include "widgets/BalloonEffect.h"

#include <algorithm>

namespace vistoro {

using engine::Object;
using engine::Ref;
using engine::Vector3;

namespace {

LevelFiles FilesOf(const ChallengeLevelResourceData& level)
{
    const auto files = level.ChallengeLevelResourceConfig();
    if (!files) {
        throw engine::KeyNotFound("the challenge '" + level.LevelID() + "' has no files");
    }
    return { level.MapID(), EMainType::Free, &files->Map(), &files->Scene(), &files->Adapter() };
}

} // namespace

LevelPlace PlaceOf(const ChallengeLevelResourceData& level)
{
    return { GameType::Challenge, EMainType::Free, level.LevelID(), level.Index() + 1, level.Index(),
        level.ChallengeType() };
}

MapLevelChallenge::MapLevelChallenge(const Ref<ChallengeLevelResourceData>& level)
    : OneGoMapLevel(FilesOf(*level)),
      level(level)
{
}

std::string MapLevelChallenge::GetItemName(const std::string& name) const
{
    const ILData* names = config.ILDatas.Find(name);
    const std::string text = names ? names->GetData() : std::string();
    return text.empty() ? ChallengeTypeItemData::GetGetChallengeItemName(level->ChallengeType()) : text;
}

// Loading.

void MapLevelChallenge::EstOrdinaryBefore()
{
    OneGoMapLevel::EstOrdinaryBefore();
    config = SerializeTools::JsonStringToObj<ChallengeLevelConfig>(AdapterText("ChallengeLevelConfig"));
    for (const std::string& path : config.clearItemPath) {
        if (const Ref<Object> thing = Scene()->FindObject(path)) {
            engine::Destroy(thing);
        } else {
            GameLog::LogWarning("没有销毁：" + path);
        }
    }
}

void MapLevelChallenge::OnSceneLoaded()
{
    OneGoMapLevel::OnSceneLoaded();
    DestroyItemsOnAnimations();
    if (const auto source = CurrentAdapterAssetBundle()->Find<engine::Template>("Cover")) {
        for (const auto& sprite : AddLayer(engine::Instantiate(source))->FindComponents<engine::SpriteRenderer>()) {
            EliminateManager::Instance()->AddLevelItemSprite(Ref<Object>(&sprite->GetObject()), true);
        }
    }
    const engine::Rect area = config.AreaOf({ SpriteW(), SpriteH() });
    GameTouchManager::Instance()->SetArea(area.Position(), { area.Right(), area.Top() });
    InitCamera(config.cameraPos, config.cameraSize);

    const ChallengeLevelData& list = level->LevelData();
    levelTime = list.time > 0 ? list.time : config.time;
    findAllCount = list.treasure_count > 0 ? list.treasure_count : config.showTreasureNum;
    InitChallengesItem(
        AddLayer(engine::Instantiate(CurrentAdapterAssetBundle()->Find<engine::Template>("Challenges"))));
}

/// Chooses the targets among all candidates; the others go.
void MapLevelChallenge::InitChallengesItem(const Ref<Object>& challenges)
{
    std::vector<Ref<Object>> candidates;
    for (const Ref<Object>& child : challenges->Children()) {
        if (child->FindComponent<InteractionItem>()) {
            candidates.push_back(child);
        }
    }
    const bool areAllShown = SROptions::IsOpenCheat() && SROptions::Current().IsShowChallengeAllPoint();
    const int count = static_cast<int>(candidates.size());
    findAllCount = areAllShown ? count : std::clamp(findAllCount, std::min(count, 1), count);
    while (ResidueTreasureCount() < findAllCount) {
        const auto chosen = candidates.begin() + engine::Random::Whole(0, static_cast<int>(candidates.size()));
        EliminateManager::Instance()->AddLevelItemSprite(*chosen, true);
        Hide(*chosen);
        candidates.erase(chosen);
    }
    for (const Ref<Object>& other : candidates) {
        engine::Destroy(other);
    }
    if (areAllShown) {
        AddTestCircles();
    }
}

EventKinds::StartType MapLevelChallenge::GetStartType() const
{
    const auto progress = NativeDataManager::GetNativeData<ChallengeGameProgress>("ChallengeGameProgress");
    const bool isReplay = progress->GetIsReplay(level->ChallengeType(), level->Index());
    return isReplay ? EventKinds::StartType::replay : EventKinds::StartType::play;
}

int MapLevelChallenge::CountPlay()
{
    const ChallengeType type = level->ChallengeType();
    NativeDataManager::GetNativeData<ChallengeGameProgress>("ChallengeGameProgress")
        ->SetChallengeTypeLoadedProgress(type, level->Index());
    PlayCountMgr::Instance().AddChallenge(type, level->Index() + 1);
    return PlayCountMgr::Instance().GetChallenge(type, level->Index() + 1);
}

// Playing.

void MapLevelChallenge::FindItem(const Ref<Object>& item)
{
    if (isOver || !Take(item)) {
        return;
    }
    const std::string kind = item->Name();
    if (AreBalloons()) {
        const Vector3 place = item->GetTransform().Position();
        BalloonEffect::ShowEffect({ place.x, place.y, 0 }, config.GetColor(kind));
    }
    TellFind({ kind, { item }, findAllCount, TreasureFindCount() });
}

ESoundType MapLevelChallenge::FindSound() const
{
    return AreBalloons() ? ESoundType::Balloon : ESoundType::TreasureClick;
}

} // namespace vistoro
