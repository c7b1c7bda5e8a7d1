#pragma once

#include "core/ComponentSingleton.h"
#include "core/GameTypes.h"
#include "data/AnalyticsData.h"
#include "data/AnalyticsEventsData.h"
#include "level/AdClock.h"
#include "level/IdleHint.h"
#include "level/LevelAndUIBase.h"
#include "level/LevelQueue.h"
#include "services/analytics/LevelPlace.h"

#include <memory>
#include <optional>

namespace engine {
class Object;
class Template;
} // namespace engine

namespace vistoro {

class UseMagnifier;

/// Owns the one running level: which shell is open, what state it is in, how long it has
/// been played. Screens leave a level through `UnLoadCurrentLevelAndUi`, and hand in here
/// the popups and steps that must not happen all at once.
///
/// It is also the one place where everybody finds what else a running level has: `AdClock`,
/// `IdleHint` and `LevelQueue`. What those do is told there.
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

    void AddPopupViewInQueueTask(LevelPopSort sort, LevelPopupView popupView, QueueTaskScenesType scenesType)
    {
        LevelQueue::Add(sort, std::move(popupView), scenesType);
    }
    void AddActionInQueueTask(engine::Action action, LevelPopSort sort, QueueTaskScenesType scenesType)
    {
        LevelQueue::Add(sort, std::move(action), scenesType);
    }

    // The clock of ads and vitality.

    void ADStart() { adClock.Start(); }
    void ADClose() { adClock.Stop(); }
    void ADPause() { adClock.SetCovered(true); }
    void ADContinue() { adClock.SetCovered(false); }
    void ADOtherPause() { adClock.SetHeld(true); }
    void ADOtherContinue() { adClock.SetHeld(false); }
    void ResetADTime() { adClock.Reset(); }
    int ADTime() const { return adClock.AdTime(); }
    void ClickTreasureError() { adClock.OnMiss(); } ///< a tap hit nothing
    void SetFindTreasure() { adClock.OnFind(); } ///< something was found

    float VitalityCount() const { return adClock.VitalityCount(); }
    void AddVitality(EventKinds::EStaminaGetType source, int count, int extra)
    {
        adClock.AddVitality(source, count, extra);
    }
    void ResetVitality() { adClock.ResetVitality(); } ///< after a rewarded video
    void UploadVitalityCount() { adClock.UploadVitalityCount(); }

    void ShowInterstitialAD() { adClock.ShowAd(); }
    /// Between two daily events; the callback runs in any case.
    void ShowEventsInterstitialAD(engine::Action callback) { adClock.ShowEventsAd(std::move(callback)); }
    static std::optional<int> NewPlayerTime() { return AdClock::NewPlayerTime(); } ///< see there
    std::optional<float> GetRemainTime() const { return adClock.RemainTime(); } ///< until the next ad, or the vitality

    // The idle hint.

    void TryStartPropertyHintTime() { idleHint.Start(); }
    void ClosePropertyHintTime() { idleHint.Stop(); }

    const engine::Ref<::vistoro::UseMagnifier>& UseMagnifier() const { return useMagnifier; }
    const engine::Ref<engine::Template>& TestCircle() const { return testCircle; }
    const engine::Ref<engine::Template>& TreasureWhiteBackground() const { return treasureWhiteBackground; }

    void OnCreate() override;

private:
    void ReportConversion(const std::string& type) const;

    engine::Ref<::vistoro::UseMagnifier> useMagnifier; // the circle around what a magnifier found
    engine::Ref<engine::Template> testCircle; // marks for developers what is hidden
    engine::Ref<engine::Template> treasureWhiteBackground; // lies behind a thing that is chosen in a Match level

    std::shared_ptr<LevelAndUIBase> activeLevelViewBase;
    double loadingTime = 0;

    AdClock adClock { *this };
    IdleHint idleHint;
};

} // namespace vistoro
