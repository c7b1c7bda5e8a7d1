#pragma once

#include "data/NativeDataBase.h"
#include "engine/types/DateTime.h"

namespace vistoro {

/// Which lessons about the magnifier and the radar the player has had, and how many radar
/// tips came up today.
class GuideData : public NativeDataBase<GuideData> {
public:
    static void Describe(engine::Type<GuideData>& type);

    bool isNewInit = false; ///< filled once for players who came before the lessons did
    bool isGlassGuide = false; ///< the magnifier's
    bool isRadarGuide = false;
    bool guideRadar2 = false; ///< on the first target that the radar has found
    bool isShowRadarTip = false; ///< the radar's help was opened from its tip
    int popupCount = 0; ///< tips on the day of `saveDateTime`
    engine::DateTime saveDateTime;

    void Init() override;
    void Save(bool isPromptly) override;

    // Who has passed the first map needs no lesson.
    bool GetIsGlassGuide() { return IsGiven(isGlassGuide); }
    bool GetIsRadarGuide() { return IsGiven(isRadarGuide); }

    bool IsShowPopup(); ///< whether another tip may come up today
    void AddPopupCount();

private:
    bool IsGiven(bool& guide);
    void RefreshPopupCount();
};

} // namespace vistoro
