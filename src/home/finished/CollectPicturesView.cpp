#include "home/finished/CollectPicturesView.h"

#include "core/EngineExtensions.h"
#include "core/EventMgr.h"
#include "core/MusicManager.h"
#include "core/ViewAttribute.h"
#include "core/ViewMgr.h"
#include "engine/anim/Animator.h"
#include "engine/text/Label.h"
#include "engine/types/Type.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "home/BackgroundView.h"
#include "home/favorites/FavoritesEvents.h"
#include "home/favorites/FavoritesFolderManager.h"
#include "home/finished/FinishedPicture.h"
#include "home/finished/PassLevelFlyEffectView.h"
#include "services/Analytics.h"
#include "widgets/CurveUtil.h"

#include <algorithm>

namespace vistoro {

using engine::Object;
using engine::Ref;
using engine::Vector3;

namespace {

constexpr float LastScale = 0.05f; // of the one that lands in the folder
constexpr int FlightOrder = 800; // above the raised favourites button

// Seconds.
constexpr float WidgetsFadeTime = 0.35f;
constexpr double SweepDelay = 0.5; // after the picture has arrived
constexpr double UntilFlight = 0.5;
constexpr float BackdropFadeTime = 0.6f;

} // namespace

void CollectPicturesView::Describe(engine::Type<CollectPicturesView>& type)
{
    type.Base<ViewBase>();
    type.Attribute(ViewAttribute("Views/NewView/MainView/CollectPicturesView"));
    type.Field("bgWhite", &CollectPicturesView::bgWhite);
    type.Field("pictures", &CollectPicturesView::pictures);
    type.Field("pictureTrim", &CollectPicturesView::pictureTrim);
    type.Field("root", &CollectPicturesView::root);
    type.Field("saveButton", &CollectPicturesView::saveButton);
    type.Field("mapText", &CollectPicturesView::mapText);
    type.Field("componentCanvasGroup", &CollectPicturesView::componentCanvasGroup);
    type.Field("claimButtonCanvasGroup", &CollectPicturesView::claimButtonCanvasGroup);
    type.Field("animator", &CollectPicturesView::animator);
    type.Field("fadeAnimationCurve", &CollectPicturesView::fadeAnimationCurve);
    type.Field("scaleAnimationCurve", &CollectPicturesView::scaleAnimationCurve);
    type.Field("mainImageMoveAnimationCurve", &CollectPicturesView::mainImageMoveAnimationCurve);
    type.Field("mainImageScaleAnimationCurve", &CollectPicturesView::mainImageScaleAnimationCurve);
    type.Field("mainImageRotateAnimationCurve", &CollectPicturesView::mainImageRotateAnimationCurve);
    type.Field("scaleAnimationTime", &CollectPicturesView::scaleAnimationTime);
    type.Field("mainImageMoveStartTime", &CollectPicturesView::mainImageMoveStartTime);
    type.Field("mainImageMoveTime", &CollectPicturesView::mainImageMoveTime);
    type.Field("mainImageScaleStartTime", &CollectPicturesView::mainImageScaleStartTime);
    type.Field("mainImageScaleTime", &CollectPicturesView::mainImageScaleTime);
    type.Field("mainImageRotateStartTime", &CollectPicturesView::mainImageRotateStartTime);
    type.Field("mainImageRotateTime", &CollectPicturesView::mainImageRotateTime);
    type.Field("mainImageRotateEndValue", &CollectPicturesView::mainImageRotateEndValue);
    type.Field("control", &CollectPicturesView::control);
    type.Operation("OnClaim", &CollectPicturesView::OnClaim);
    type.Operation("OnSave", &CollectPicturesView::OnSave);
}

void CollectPicturesView::OnShow(const ViewDatas& datas)
{
    data = datas.Get<CollectPicturesViewData>(0);
    noBanner.emplace();
    pictures->Show(data.mapId);
    mapText->SetText(data.mapText);
    Analytics::SettlementImp(data.mapId, Analytics::MapDownloadStep::map_download);
    if (data.firstTimePass) {
        PlayOpening();
    }
}

void CollectPicturesView::OnClose()
{
    FinishedPicture::Release(data.mapId);
}

// The picture comes from the reward, whose backdrop is the same.

void CollectPicturesView::PlayOpening()
{
    EngineExtensions::Disable(componentCanvasGroup);
    EngineExtensions::Disable(claimButtonCanvasGroup);
    bgWhite->SetAlpha(0);
    engine::FadeTo(bgWhite, 1, scaleAnimationTime);
    pictures->TakeOver(
        data.picture, scaleAnimationTime, scaleAnimationCurve, { this, &CollectPicturesView::OnPictureInPlace });
}

void CollectPicturesView::OnPictureInPlace()
{
    for (const Ref<engine::CanvasGroup>& group : { componentCanvasGroup, claimButtonCanvasGroup }) {
        engine::FadeTo(group, 1, WidgetsFadeTime).OnComplete([group] { EngineExtensions::Enable(group); });
    }
    MusicManager::Instance()->PlayEffectMusic(ESoundType::ka);
    animator->SetEnabled(true);
    EngineExtensions::StartDelayed(
        *this, SweepDelay, [] { MusicManager::Instance()->PlayEffectMusic(ESoundType::sweep_away); });
}

// The player's answers.

void CollectPicturesView::OnSave()
{
    FavoritesFolderManager::Instance().SaveBigImage(
        data.mapId, pictures->Picture(), root, FavoritesFolderManager::EMapDownloadResultFrom::settlement);
}

void CollectPicturesView::OnClaim()
{
    Analytics::NewPictureUnlockImp({ GameType::FindIt, data.eMainType, data.nextMapID }, true);
    ViewCanvasGroup()->SetInteractable(false);
    popupsWait.emplace(QueueTaskScenesType::MainEffect);
    const auto fly = [this](const Ref<BackgroundView>&) { FlyIntoFolder(); };
    ViewMgr::Instance()->ShowView<BackgroundView>(
        { .opened = { this, fly }, .failed = { this, &ViewBase::CloseSelf } });
}

// The picture flies into the folder.

void CollectPicturesView::FlyIntoFolder()
{
    const Ref<Object> frame(&pictures->Frame()->GetObject());
    animator->SetEnabled(false);
    frame->SetParent(Ref<Object>(&GetObject()));
    frame->AddComponent<engine::Canvas>()->SetSortingOrder(FlightOrder);
    for (const Ref<Object>& part : pictureTrim) {
        EngineExtensions::UpdateActive(part, false);
    }
    EngineExtensions::UpdateActive(root, false);
    EngineExtensions::UpdateActive(saveButton, false);

    Vector3 goal;
    EventMgr::Instance().Raise(FavoritesBtnSrotingOrderToTopEvent());
    EventMgr::Instance().Raise(GetFavoritesBtnPosEvent([&goal](const Vector3& place) { goal = place; }));
    PassLevelFlyEffectView::ScrollToCard(Pass());
    PassLevelFlyEffectView::ResetUI(Pass());
    EngineExtensions::StartDelayed(*this, UntilFlight, { this, [this, goal] { Fly(goal); } });
}

void CollectPicturesView::Fly(const Vector3& goal)
{
    noBanner.reset(); // home comes into sight
    engine::RectTransform& frame = *pictures->Frame();
    engine::FadeTo(bgWhite, 0, BackdropFadeTime).SetEase(fadeAnimationCurve);
    engine::MoveWorldPath(frame, CurveUtil::GetBezierPoints(frame.Position(), goal, CurveUtil::Points { control }),
        mainImageMoveTime, engine::PathKind::Straight)
        .SetDelay(mainImageMoveStartTime)
        .SetEase(mainImageMoveAnimationCurve);
    engine::ScaleTo(frame, LastScale, mainImageScaleTime)
        .SetDelay(mainImageScaleStartTime)
        .SetEase(mainImageScaleAnimationCurve);
    engine::RotateWorld(frame, mainImageRotateEndValue, mainImageRotateTime)
        .SetDelay(mainImageRotateStartTime)
        .SetEase(mainImageRotateAnimationCurve);
    const double landed =
        std::max(mainImageMoveStartTime + mainImageMoveTime, mainImageScaleStartTime + mainImageScaleTime);
    EngineExtensions::StartDelayed(*this, landed, { this, &CollectPicturesView::OnCollected });
}

void CollectPicturesView::OnCollected()
{
    EventMgr::Instance().Raise(FavoritesBtnScaleAnimationEvent());
    EventMgr::Instance().Raise(FavoritesBtnSrotingOrderToNormalEvent());
    CloseSelf();
    PassLevelFlyEffectView::Queue(Pass());
    popupsWait.reset();
}

PassLevelFlyEffectViewData CollectPicturesView::Pass() const
{
    return PassLevelFlyEffectViewData::Of(data.mapId, data.eMainType, data.levelType);
}

} // namespace vistoro
