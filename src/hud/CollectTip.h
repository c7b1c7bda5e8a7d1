#pragma once

#include "hud/BottomItemTip.h"

#include <string>
#include <vector>

namespace engine {
class Label;
} // namespace engine

namespace vistoro {

/// The bubble that names a thing of the list, and shows on a small map in which quarters of
/// the picture it still hides. With the map it also goes by itself.
class CollectTip : public BottomItemTip {
public:
    static void Describe(engine::Type<CollectTip>& type);

    /// Above this entry. Without quarters there is no map.
    void ShowCollectTip(const std::string& name, const Entry& entry, const std::vector<int>& areas = {});

private:
    engine::Task<> Appear();

    engine::Ref<engine::Label> tipText;
    engine::Ref<engine::RectTransform> _tipBg;
    engine::Ref<engine::Object> areaTip;
    engine::Ref<engine::Label> areaTipText;
    std::vector<engine::Ref<engine::Object>> areaImages; // light up the quarters from 1 on
    float nameHeight = 110, areaHeight = 170; // canvas units
};

} // namespace vistoro
