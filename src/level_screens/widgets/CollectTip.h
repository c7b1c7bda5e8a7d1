#pragma once

#include "engine/scene/Component.h"

#include <string>

namespace engine {
class CanvasGroup;
class Label;
class RectTransform;
} // namespace engine

namespace vistoro {

struct ResetLevelBottomItemTip;

/// The bubble that names a thing of the list when it is tapped. It goes with the next touch.
class CollectTip : public engine::Component {
public:
    static void Describe(engine::Type<CollectTip>& type);

    /// Above this entry; the bubble stays within the screen.
    void ShowCollectTip(const std::string& name, const engine::Ref<engine::RectTransform>& entry);

    void OnCreate() override;
    void OnDestroy() override;

private:
    engine::Task<> Appear(engine::Ref<engine::RectTransform> entry);
    void ResetTip(const ResetLevelBottomItemTip&);

    engine::Ref<engine::Label> tipText;
    engine::Ref<engine::RectTransform> tipRect, _tipBg;
    engine::Ref<engine::CanvasGroup> tip;
    float tipEndPos = 130; // above the entry, canvas units
    engine::Routine appearing;
};

} // namespace vistoro
