#include "home/finished/NewPictureView.h"

#include "core/MusicManager.h"
#include "core/ViewAttribute.h"
#include "core/ViewMgr.h"
#include "data/AllConfigManager.h"
#include "data/GameGlobalData.h"
#include "data/PlayerDataMgr.h"
#include "engine/render/Camera.h"
#include "engine/text/Label.h"
#include "engine/types/Type.h"
#include "engine/ui/CanvasGroup.h"
#include "home/BackgroundView.h"
#include "home/finished/FinishedPicture.h"
#include "home/finished/PassLevelRewardView.h"
#include "home/maps/MapName.h"
#include "level/GameTouchManager.h"
#include "level/LevelManager.h"
#include "level/LevelViewBase.h"
#include "level/MapLevelBase.h"
#include "services/Analytics.h"
#include "services/FirebaseUtil.h"

#include <algorithm>

namespace vistoro {

using engine::Ref;
using engine::Vector2;

namespace {

// Seconds.
constexpr double UntilReward = 1.8;
constexpr double UntilLeave = 1; // after the reward has opened: it covers the level by then
constexpr float DrawBackTime = 1.3f;
constexpr float WidgetsFadeTime = 0.4f;

const LevelData* FindLevel(const std::string& mapId)
{
    const auto lists = AllConfigManager::NormalAndPremiumConfige();
    return lists ? lists->GetLevelData(mapId) : nullptr;
}

} // namespace

void NewPictureView::Describe(engine::Type<NewPictureView>& type)
{
    type.Base<ViewBase>();
    type.Attribute(ViewAttribute("Views/NewPictureView", true));
    type.Field("nameText", &NewPictureView::nameText);
}

void NewPictureView::OnShow(const ViewDatas& datas)
{
    data = datas.Get<NewPictureViewData>(0);
    GameTouchManager::Instance()->StopTouch();
    const LevelData* level = FindLevel(data.mapId);
    if (level == nullptr) {
        FirebaseUtil::LogException(
            std::make_exception_ptr(engine::NullReference("levelData is null")), data.mapId + " get levelData is null");
        ViewMgr::Instance()->ShowView<BackgroundView>();
        LeaveLevel();
        return;
    }
    ShowMapName(nameText, data.mapId);
    firstTimePass = PlayerDataMgr::Instance().playerData->GetMapPassCount(data.levelType, data.mapId) < 2;
    if (firstTimePass) {
        Analytics::SettlementImp(data.mapId, Analytics::MapDownloadStep::congratulation);
    }
    MusicManager::Instance()->PlayEffectMusic(ESoundType::Success);
    ShowWholePicture();
    FinishedPicture::Prepare(data.mapId);
    StartRoutine(LeadOn());
}

void NewPictureView::ShowWholePicture()
{
    const auto shell = LevelManager::Instance()->ActiveLevelViewBase();
    if (!shell || shell->MapLevelBase() == nullptr) {
        return;
    }
    if (const Ref<LevelViewBase> widgets = shell->LevelViewBase()) {
        engine::FadeTo(widgets->ViewCanvasGroup(), 0, WidgetsFadeTime);
    }
    const Ref<engine::Camera> camera = engine::Camera::Main();
    const Vector2 middle = shell->MapLevelBase()->FullSize() / 2;
    const engine::Rect seen = camera->VisibleArea();
    const float size = std::min(middle.y, middle.x * seen.height / seen.width); // no edge comes into view
    const float depth = camera->GetTransform().Position().z;
    engine::ZoomTo(camera, size, DrawBackTime).SetEase(engine::Ease::InOutSine);
    engine::MoveWorld(camera->GetTransform(), { middle.x, middle.y, depth }, DrawBackTime)
        .SetEase(engine::Ease::InOutSine);
}

engine::Task<> NewPictureView::LeadOn()
{
    co_await engine::Seconds(UntilReward);
    OpenReward();
    co_await engine::Until([] { return !ViewMgr::Instance()->ViewIsLoading(engine::TypeOf<PassLevelRewardView>()); });
    co_await engine::Seconds(UntilLeave);
    LeaveLevel();
}

void NewPictureView::OpenReward()
{
    const GameGlobalData& maps = GameGlobalData::Instance();
    const int place = maps.GetViewIndex(data.eMainType, data.mapId);
    const PassLevelRewardViewData reward { firstTimePass, data.mapId, maps.GetViewMapID(data.eMainType, place + 1),
        place, data.eMainType, data.levelType };
    ViewMgr::Instance()->ShowView<PassLevelRewardView>(
        { .data = ViewDatas::Of(reward), .failed = [] { ViewMgr::Instance()->ShowView<BackgroundView>(); } });
}

void NewPictureView::LeaveLevel()
{
    CloseSelf();
    LevelManager::Instance()->UnLoadCurrentLevelAndUi();
}

} // namespace vistoro
