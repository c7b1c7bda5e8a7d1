#pragma once

#include "engine/scene/Component.h"

#include <string>
#include <vector>

namespace engine {
class CanvasGroup;
class Label;
class RectTransform;
} // namespace engine

namespace vistoro {

struct ResetLevelBottomItemTip;

/// The bubble that names a thing of the list when it is tapped, and shows on a small map in
/// which quarters of the picture it still hides. It goes with the next touch, the map also by itself.
class CollectTip : public engine::Component {
public:
    static void Describe(engine::Type<CollectTip>& type);

    /// Above this entry; the bubble stays within the screen.
    /// Without quarters there is no map.
    void ShowCollectTip(
        const std::string& name, const engine::Ref<engine::RectTransform>& entry, const std::vector<int>& areas = {});

    void OnCreate() override;
    void OnDestroy() override;

private:
    engine::Task<> Appear(engine::Ref<engine::RectTransform> entry);
    void Hide();
    void ResetTip(const ResetLevelBottomItemTip&);

    engine::Ref<engine::Label> tipText;
    engine::Ref<engine::RectTransform> tipRect, _tipBg;
    engine::Ref<engine::CanvasGroup> tip;
    engine::Ref<engine::Object> areaTip;
    engine::Ref<engine::Label> areaTipText;
    std::vector<engine::Ref<engine::Object>> areaImages; // light up the quarters from 1 on
    float tipEndPos = 130; // above the entry, canvas units
    float nameHeight = 110, areaHeight = 170; // canvas units
    engine::Routine appearing;
    engine::Ref<engine::RectTransform> shownFor, hiddenFor; // entries
    double hiddenAt = 0; // in seconds of the game
};

} // namespace vistoro
