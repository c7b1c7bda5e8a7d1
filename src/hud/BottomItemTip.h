#pragma once

#include "engine/scene/Component.h"

namespace engine {
class CanvasGroup;
class RectTransform;
} // namespace engine

namespace vistoro {

struct ResetLevelBottomItemTip;

/// A bubble that rises over an entry of the list when it is tapped, and goes with the next
/// touch. Unless it is a mere name, a second tap on the same entry only closes it.
class BottomItemTip : public engine::Component {
public:
    static void Describe(engine::Type<BottomItemTip>& type);

    void OnCreate() override;
    void OnLateUpdate() override; ///< it goes where its entry goes

protected:
    using Entry = engine::Ref<engine::RectTransform>;

    /// The bubble is wanted there. False when this tap was to close it.
    bool Open(const Entry& entry, bool secondTapCloses = true);
    void Rise(); ///< over its entry, if that is still there, within the screen's width
    /// Hides it by itself, not while a lesson may be talking about it.
    engine::Task<> HideTipsByTime(double seconds);

    engine::Ref<engine::RectTransform> tipRect; // the bubble
    engine::Routine appearing; // ends with the next touch

private:
    bool StandOverEntry(); ///< false when the list shows it no more
    Entry Hide(); ///< returns whose it was
    void ResetTip(const ResetLevelBottomItemTip&);

    engine::Ref<engine::CanvasGroup> tip;
    float tipEndPos = 130; // above the entry, canvas units
    float height = 0; // the same, at this moment
    Entry shownFor, hiddenFor;
    std::int64_t openedIn = 0; // number of the frame
    double hiddenAt = 0; // in seconds of the game
};

} // namespace vistoro
