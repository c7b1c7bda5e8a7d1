#pragma once

#include "engine/scene/Component.h"

namespace engine {
class Template;
}

namespace vistoro {

class Radar;
class RadarBoxTimeButtonWidget;
struct LevelViewShowEvent;

/// Offers the classic radar to players who have found nothing for a while: a film for some
/// seconds of radar. It sits beside the columns of widgets at the level's edges, and sleeps
/// unless the classic radar is the one in use.
///
/// Time counts only while the level's screen is on top, here and in both widgets.
class RadarOffers : public engine::Component {
public:
    static void Describe(engine::Type<RadarOffers>& type);

    void UseRadar(int seconds); ///< nothing while one runs

    void OnCreate() override;
    void OnUpdate() override;

private:
    void OnLevelShown(const LevelViewShowEvent&);
    void CountFinds();
    void ShowOffer();
    void OnOfferClosed(bool watchAD);
    engine::Ref<engine::Object> AddToColumn(const engine::Ref<engine::Template>& widget);

    engine::Ref<engine::Template> offerButton, radarWidget;

    engine::Ref<RadarBoxTimeButtonWidget> offer;
    engine::Ref<Radar> radar;
    bool isOpen = false; // this level has offers
    float time = 0; // seconds without a find
    int interval = 0; // seconds until the next offer
    int showCount = 0;
    int noWatchADCloseCount = 0; // offers refused in a row
    int findCount = 0; // at the last look
};

} // namespace vistoro
