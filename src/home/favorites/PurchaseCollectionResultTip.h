#pragma once

#include "engine/scene/Component.h"

#include <array>
#include <string>

namespace engine {
class CanvasGroup;
class Label;
} // namespace engine

namespace vistoro {

class BgTextLayout;

/// A small sign over a screen that says how something went, with a picture that moves. It
/// goes by itself, unless it says that one has to wait.
class PurchaseCollectionResultTip : public engine::Component {
public:
    static void Describe(engine::Type<PurchaseCollectionResultTip>& type);

    enum class AnimationType { Loading = 0, Get = 1, Fail = 2 };

    /// Nothing when the parent has gone.
    static void ShowPurchaseCollectionResultTip(
        AnimationType kind, std::string text, engine::Ref<engine::Object> parent);
    void Close();

private:
    void Show(AnimationType kind, const std::string& text);

    engine::Ref<engine::Label> describeText;
    engine::Ref<BgTextLayout> bgTextLayout;
    engine::Ref<engine::CanvasGroup> canvasGroup;
    engine::Ref<engine::Object> loading, get, fail; ///< the pictures; each moves from when it is shown
    bool isClose = false; ///< has begun to
};

} // namespace vistoro
