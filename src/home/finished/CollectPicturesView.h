#pragma once

#include "core/GameTypes.h"
#include "core/ViewBase.h"
#include "engine/types/Curve.h"
#include "home/finished/FinishedPicture.h"
#include "level/QueueTaskManager.h"
#include "store/BannerManager.h"

#include <optional>
#include <string>
#include <vector>

namespace engine {
class Animator;
class Image;
class Label;
} // namespace engine

namespace vistoro {

struct PassLevelFlyEffectViewData;

/// For `CollectPicturesView`.
struct CollectPicturesViewData {
    std::string mapId;
    std::string mapText; ///< its name
    bool firstTimePass = true; ///< the picture comes from the reward
    EMainType eMainType = EMainType::Free;
    ELevelType levelType = ELevelType::Find_It;
    FinishedPicture::Place picture; ///< where the reward has left it
    std::string nextMapID; ///< the player goes on to it from here
};

/// The finished picture, larger than in the reward before it: the player may save it, and then it flies into the folder
/// of finished pictures on the home screen.
class CollectPicturesView : public ViewBase {
public:
    static void Describe(engine::Type<CollectPicturesView>& type);

    std::string ClassName() const override { return "CollectPicturesView"; }
    std::string ViewName() const override { return "collect_pictures"; }
    EViewLayer ViewLayer() const override { return EViewLayer::PopLayer; }
    EViewShow ViewShow() const override { return EViewShow::None; } // the picture must not blink
    EViewClose ViewClose() const override { return EViewClose::None; }

    void OnClaim();
    void OnSave();

    void OnShow(const ViewDatas& datas) override; ///< with `CollectPicturesViewData`
    void OnClose() override;
    void Back() override { }

private:
    void PlayOpening();
    void OnPictureInPlace();
    void FlyIntoFolder();
    void Fly(const engine::Vector3& goal);
    void OnCollected();
    PassLevelFlyEffectViewData Pass() const; ///< that the home screen still has to show

    engine::Ref<engine::Image> bgWhite; ///< the backdrop
    engine::Ref<FinishedPicture> pictures;
    std::vector<engine::Ref<engine::Object>> pictureTrim; ///< what stays behind when the picture flies
    engine::Ref<engine::Object> root; ///< everything else
    engine::Ref<engine::Object> saveButton;
    engine::Ref<engine::Label> mapText;
    engine::Ref<engine::CanvasGroup> componentCanvasGroup, claimButtonCanvasGroup;
    engine::Ref<engine::Animator> animator; ///< of the picture at rest

    engine::Curve fadeAnimationCurve, scaleAnimationCurve;
    engine::Curve mainImageMoveAnimationCurve, mainImageScaleAnimationCurve, mainImageRotateAnimationCurve;
    // Seconds; those of the flight count from its beginning.
    float scaleAnimationTime = 0.4f;
    float mainImageMoveStartTime = 0, mainImageMoveTime = 0.8f;
    float mainImageScaleStartTime = 0, mainImageScaleTime = 0.8f;
    float mainImageRotateStartTime = 0, mainImageRotateTime = 0.8f;
    engine::Vector3 mainImageRotateEndValue; ///< degrees
    engine::Vector3 control; ///< bends the flight; see `CurveUtil::GetBezierPoints`

    CollectPicturesViewData data;
    std::optional<NoBanner> noBanner;
    std::optional<QueueLock> popupsWait; ///< on the home screen, until the badge may come
};

} // namespace vistoro
