#pragma once

#include "engine/scene/Component.h"
#include "engine/types/DateTime.h"

#include <cstdint>
#include <vector>

namespace engine {
class Button;
class Image;
class Label;
} // namespace engine

namespace vistoro {

class EventsBox;

/// The entry to the levels of today: how long they stay, and which of their chests are open.
class EventsItem : public engine::Component {
public:
    static void Describe(engine::Type<EventsItem>& type);

    void Show(); ///< as soon as today's levels are known

    void OnCreate() override;
    void OnUpdate() override;

private:
    void OnPlay();
    void OnLoaded(); ///< the levels of today, for which the page has waited
    void OnReady();
    void RefreshBoxState();
    void CacheCurDayMapAsset();

    engine::Ref<engine::Image> _imgBg; // grey until today's levels are known
    engine::Ref<engine::Object> _objRotate; ///< turns until all is known
    engine::Ref<engine::Button> tipBtn, playBtn;
    std::vector<engine::Ref<EventsBox>> boxes;
    engine::Ref<engine::Label> countDownText, copywriting;

    std::int64_t shownSeconds = 0; // left, in the text
    engine::DateTime shownDay; // of the chests
};

} // namespace vistoro
