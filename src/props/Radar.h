#pragma once

#include "data/NativeDataBase.h"
#include "engine/scene/Component.h"
#include "services/analytics/LevelPlace.h"

namespace engine {
class Label;
class LocalizedLabel;
} // namespace engine

namespace vistoro {

/// How many classic radars this player has been given.
class RadarData : public NativeDataBase<RadarData> {
public:
    static void Describe(engine::Type<RadarData>& type);

    int usedRadarCount = 0;
};

/// The classic radar: for some seconds it tells whether anything that can be found is in
/// view. A player's first ones last longer and explain themselves.
class Radar : public engine::Component {
public:
    static void Describe(engine::Type<Radar>& type);

    void Open(int seconds);
    void AddFinds(int count) { findCount += count; } ///< made while it runs
    void Close();

    void OnUpdate() override;
    void OnDestroy() override;

private:
    static bool IsAnythingInView();
    void Look();
    void ShowFound(bool isFound);
    void OnClick() { ShowBubble(2); }
    void ShowBubble(float seconds);

    engine::Ref<engine::Object> findEffect, noFindEffect; // what shows while something is in view, and while not
    engine::Ref<engine::Label> text;
    engine::Ref<engine::Object> textBg; // the bubble
    engine::Ref<engine::LocalizedLabel> bgText;

    LevelPlace place;
    float maxTime = 0, time = 0; // seconds
    float lookTime = 0; // since the last look
    float bubbleTime = 0; // that the bubble still stays
    int findCount = 0;
    bool isGuide = false; // one of the first
    bool isFindEffect = false;
};

} // namespace vistoro
