#pragma once

#include "core/ComponentSingleton.h"
#include "core/GameTypes.h"
#include "data/AnalyticsData.h"
#include "data/AnalyticsEventsData.h"
#include "level/LevelAndUIBase.h"
#include "level/LevelPopupView.h"
#include "services/Analytics.h"

#include <memory>
#include <optional>

namespace engine {
class Object;
class Template;
} // namespace engine

namespace vistoro {

class UseMagnifier;
struct PropertyHintRest;
struct ViewChange;

/// Owns the one running level: which shell is open, what state it is in, how long it has
/// been played. Screens leave a level through `UnLoadCurrentLevelAndUi`, and hand in here
/// the popups and steps that must not happen all at once.
///
/// It also keeps the two clocks of a level, in a source of their own
/// (`LevelClocks.cpp`): the one that leads to the next ad or drains the vitality, and the
/// one that hints at the magnifier when the player has been idle.
class LevelManager : public ComponentSingleton<LevelManager> {
public:
    static void Describe(engine::Type<LevelManager>& type);

    enum class ELoadType { NoLoad = 0, Loading = 1, Loaded = 2, Unloading = 3 };
    /// The state of the one level. Only the shells set it.
    static ELoadType LoadType();
    static void SetLoadType(ELoadType value);

    // The running level, or the last one. Ask `LoadType` to learn whether one runs.

    GameType currentGameType = GameType::None;
    ELevelType currentLevelType = ELevelType::Find_It;
    AnalyticsData mapAnalyticsData;
    AnalyticsEventsData eventsAnalyticsData;

    const std::shared_ptr<LevelAndUIBase>& ActiveLevelViewBase() const { return activeLevelViewBase; }
    std::string currentMapID() const; ///< empty before the first level
    EMainType CurrentEMainType() const;
    LevelPlace CurrentPlace() const;
    double LoadingTime() const { return loadingTime; } ///< unscaled time at which the load began

    /// The active shell as that of one mode; none, and a crash report, when it is another.
    template <class T> std::shared_ptr<T> ConvertActiveLevelViewBase() const
    {
        auto converted = std::dynamic_pointer_cast<T>(activeLevelViewBase);
        if (converted == nullptr) {
            ReportConversion(engine::ReadableName(typeid(T)));
        }
        return converted;
    }

    // For the shells.

    void LoadLevel(
        const std::shared_ptr<LevelAndUIBase>& shell, engine::Action completeAction, engine::Action failAction);
    void UnLoadLevel(engine::Action completeAction); ///< the scene level of the current shell
    void UpdateLevelTime(); ///< in every frame while the level's screen is up

    // For everyone who leaves a level. Without one nothing happens.

    void UnLoadCurrentLevelAndUi(engine::Action completeAction = {});
    void LoadFailUnLoadCurrentLevelAndUi(engine::Action completeAction);
    /// Only its scenes and bundles: daily events go on with the next picture on the same screen.
    void UnLoadCurrentEventsLevel(engine::Action completeAction);

    // Popups and steps that wait for their turn.

    /// Shows the popup when its turn comes; nothing when its view is on the screen already.
    void AddPopupViewInQueueTask(LevelPopSort sort, LevelPopupView popupView, QueueTaskScenesType scenesType);
    /// Runs the action when its turn comes. It does not hold the queue.
    void AddActionInQueueTask(engine::Action action, LevelPopSort sort, QueueTaskScenesType scenesType);

    // The clock of ads and vitality. It runs while neither pause is on.

    void ADStart(); ///< a level begins
    void ADClose();
    void ADPause() { SetContinue(isContinue, false); }
    void ADContinue() { SetContinue(isContinue, true); }
    void ADOtherPause() { SetContinue(isOtherContinue, false); }
    void ADOtherContinue() { SetContinue(isOtherContinue, true); }
    void ResetADTime();
    void ClickTreasureError() { isErrorClick = true; } ///< a tap hit nothing
    void SetFindTreasure() { isFindTreasure = true; } ///< something was found

    float VitalityCount() const;
    void AddVitality(Analytics::EStaminaGetType source, int count, int extra);
    void ResetVitality(); ///< after a rewarded video
    void UploadVitalityCount();

    void ShowInterstitialAD();
    /// Between two daily events; the callback runs in any case.
    void ShowEventsInterstitialAD(engine::Action callback);
    std::optional<float> GetRemainTime() const; ///< until the next ad, or the vitality left

    // The idle hint.

    void TryStartPropertyHintTime();
    void ClosePropertyHintTime();

    const engine::Ref<::vistoro::UseMagnifier>& UseMagnifier() const { return useMagnifier; }
    const engine::Ref<engine::Template>& TreasureWhiteBackground() const { return treasureWhiteBackground; }

    void OnCreate() override;

private:
    void ReportConversion(const std::string& type) const;

    void ADInit();
    void SetContinue(bool& flag, bool value);
    void SecondUpdateAD();
    void NewUpdateADTime();
    void UpdateADTime();
    void SetVitalityCount(float count);
    void QueueAd(engine::Action seen);

    void PropertyHitRest(const PropertyHintRest&);
    void SuspendPropertyHintTime(const ViewChange& event);
    void PropertyHintTimeUpDate();

    engine::Ref<::vistoro::UseMagnifier> useMagnifier; // the circle around what a magnifier found
    engine::Ref<engine::Template> treasureWhiteBackground; // lies behind a thing that is chosen in a Match level

    std::shared_ptr<LevelAndUIBase> activeLevelViewBase;
    double loadingTime = 0;

    bool isContinue = true, isOtherContinue = true;
    bool isFindTreasure = false; // since the last ad
    bool isErrorClick = false; // a miss, since the interval has run out
    int delayCount = 0; // ads put off in a row
    int maxTime = 0; // seconds between two ads
    float adTime = 0; // seconds towards the next one

    bool isLevelOnTop = false; // no dialog covers the level: the idle clock runs
    int propertyHintTime = 0; // idle seconds
};

} // namespace vistoro
