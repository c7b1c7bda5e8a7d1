#include "modes/challenge/MapLevelChallenge.h"

#include "core/GameLog.h"
#include "core/MusicManager.h"
#include "core/SerializeTools.h"
#include "data/ChallengeGameProgress.h"
#include "data/NativeDataManager.h"
#include "data/PlayCountMgr.h"
#include "data/SROptions.h"
#include "engine/app/Clock.h"
#include "engine/app/Random.h"
#include "engine/render/Camera.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Template.h"
#include "level/EliminateManager.h"
#include "level/GameTouchManager.h"
#include "level/InteractionItem.h"
#include "level/LevelManager.h"
#include "level/LevelViewBase.h"
#include "level/UseMagnifier.h"
#include "modes/challenge/ChallengeTypeItemData.h"
#include "widgets/BalloonEffect.h"

namespace vistoro {

using engine::Object;
using engine::Ref;
using engine::Vector3;

namespace {

constexpr float CameraDepth = -10;
constexpr float LabelHeight = 1.2f; // of the label over a find, interface units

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
    : MapLevelBase(FilesOf(*level)),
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
    MapLevelBase::EstOrdinaryBefore();
    const auto text = CurrentAdapterAssetBundle()->Find<engine::TextAsset>("ChallengeLevelConfig");
    config = SerializeTools::JsonStringToObj<ChallengeLevelConfig>(text->Text());
    for (const std::string& path : config.clearItemPath) {
        if (const Ref<Object> thing = Scene()->Find(path)) {
            engine::Destroy(thing);
        } else {
            GameLog::LogWarning("没有销毁：" + path);
        }
    }
}

void MapLevelChallenge::OnSceneLoaded()
{
    MapLevelBase::OnSceneLoaded();
    Analytics::LevelLoading(Place(), engine::Clock::UnscaledTime() - LevelManager::Instance()->LoadingTime());
    DestroyItemsOnAnimations();
    if (const auto source = CurrentAdapterAssetBundle()->Find<engine::Template>("Cover")) {
        cover = engine::Instantiate(source);
        for (const auto& sprite : cover->FindComponents<engine::SpriteRenderer>()) {
            EliminateManager::Instance()->AddLevelItemSprite(Ref<Object>(&sprite->GetObject()), true);
        }
    }
    challenges = engine::Instantiate(CurrentAdapterAssetBundle()->Find<engine::Template>("Challenges"));

    const engine::Rect area = config.AreaOf({ SpriteW(), SpriteH() });
    GameTouchManager& touch = *GameTouchManager::Instance();
    touch.StartTouch(area.Position(), { area.Right(), area.Top() });
    const Ref<engine::Camera> camera = engine::Camera::Main();
    camera->SetSize(config.cameraSize);
    camera->GetTransform().SetPosition(
        touch.JudgeWhetherCameraIsOut({ config.cameraPos.x, config.cameraPos.y, CameraDepth }, config.cameraSize));

    const ChallengeLevelData& list = level->LevelData();
    levelTime = list.time > 0 ? list.time : config.time;
    findAllCount = list.treasure_count > 0 ? list.treasure_count : config.showTreasureNum;
    InitChallengesItem();
    ReportStart();
}

/// Chooses the targets among all candidates; the others go.
void MapLevelChallenge::InitChallengesItem()
{
    std::vector<Ref<Object>> candidates;
    for (const Ref<Object>& child : challenges->Children()) {
        if (child->FindComponent<InteractionItem>()) {
            candidates.push_back(child);
        }
    }
    const bool areAllShown = SROptions::IsOpenCheat() && SROptions::Current().IsShowChallengeAllPoint();
    const int count = static_cast<int>(candidates.size());
    findAllCount = areAllShown ? count : std::min(findAllCount, count);
    while (std::ssize(allInteractionItems) < findAllCount) {
        const auto chosen = candidates.begin() + engine::Random::Whole(0, static_cast<int>(candidates.size()));
        EliminateManager::Instance()->AddLevelItemSprite(*chosen, true);
        allInteractionItems.push_back(*chosen);
        candidates.erase(chosen);
    }
    for (const Ref<Object>& other : candidates) {
        engine::Destroy(other);
    }
}

void MapLevelChallenge::ReportStart()
{
    const ChallengeType type = level->ChallengeType();
    const auto progress = NativeDataManager::GetNativeData<ChallengeGameProgress>("ChallengeGameProgress");
    const bool isReplay = progress->GetIsReplay(type, level->Index());
    progress->SetChallengeTypeLoadedProgress(type, level->Index());
    PlayCountMgr::Instance().AddChallenge(type, level->Index() + 1);
    Analytics::LevelStart(Place(), false, isReplay ? Analytics::StartType::replay : Analytics::StartType::play,
        PlayCountMgr::Instance().GetChallenge(type, level->Index() + 1));
}

// Playing.

void MapLevelChallenge::FindItem(const Ref<Object>& item)
{
    MapLevelBase::FindItem(item);
    const auto found = std::ranges::find(allInteractionItems, item);
    const Ref<LevelViewBase> view = View();
    if (!view || isOver || found == allInteractionItems.end()) {
        return;
    }
    ++findCount;
    allInteractionItems.erase(found);
    EliminateManager::Instance()->ReMoveItem(item);

    const std::string name = item->Name();
    const Vector3 worldPlace = item->GetTransform().Position(), place = InterfacePlace(worldPlace);
    const bool isBalloon = level->ChallengeType() == ChallengeType::Balloon;
    MusicManager::Instance()->PlayEffectMusic(isBalloon ? ESoundType::Balloon : ESoundType::TreasureClick);
    Analytics::TreasureFind(Place(), name, worldPlace.XY());
    view->SetCompletemapText();
    if (isBalloon) {
        BalloonEffect::ShowEffect({ worldPlace.x, worldPlace.y, 0 }, config.GetColor(name));
    } else {
        view->RefreshItems(name, place.XY(), {}, true);
    }
    view->ShowLabel({ GetThumbnailSprite(name), { place.x, place.y + LabelHeight, place.z }, findAllCount, findCount,
        name, false });
    engine::Destroy(item);
}

// Leaving.

void MapLevelChallenge::OnUnLoadLevelBefore()
{
    MapLevelBase::OnUnLoadLevelBefore();
    LevelManager::Instance()->UseMagnifier()->ResetPos();
}

void MapLevelChallenge::OnUnLoadLeveled()
{
    MapLevelBase::OnUnLoadLeveled();
    engine::Destroy(challenges);
    engine::Destroy(cover);
    allInteractionItems.clear();
}

} // namespace vistoro
