#pragma once

#include "engine/scene/Component.h"

#include <string>

namespace engine {
class CanvasGroup;
class Image;
class Label;
class RectTransform;
} // namespace engine

namespace vistoro {

/// What both progress badges of a level have in common: how much is found, and in
/// challenges the time that is left.
class LevelProgressItemBase : public engine::Component {
public:
    static void Describe(engine::Type<LevelProgressItemBase>& type);

    void InitItem(bool isChallenge); ///< only challenges show the time
    /// Hidden, it keeps its place in the layout and lets touches through.
    void SetActive(bool isActive);
    void UpdateProgress(const std::string& progress);
    void UpdateTime(const std::string& time);
    void UpdateTimeColor(const engine::Color& color);
    virtual void UpdateFillAmount(float amount) = 0; ///< 0 to 1
    void ShowScaleAnimation(); ///< a short beat, when something was found

private:
    engine::Ref<engine::CanvasGroup> _cgItem; // found on the object when not set
    engine::Ref<engine::Object> _transChallenge; // holds the time; its label's parent when not set
    engine::Ref<engine::Label> _txtProgress, _txtChallengeTime;
};

/// The round badge, filled like a glass.
class LevelProgressItem : public LevelProgressItemBase {
public:
    static void Describe(engine::Type<LevelProgressItem>& type);
    void UpdateFillAmount(float amount) override;

private:
    engine::Ref<engine::Image> _imgProgressFill;
};

/// The flat badge with a bar.
class LevelProgressItem_Horizontal : public LevelProgressItemBase {
public:
    static void Describe(engine::Type<LevelProgressItem_Horizontal>& type);
    void UpdateFillAmount(float amount) override;

private:
    engine::Ref<engine::RectTransform> _imgBgFill, _imgProgressFill; // the whole length, and the bar on it
    bool isFilled = false; // from then on the bar grows instead of jumping
};

} // namespace vistoro
