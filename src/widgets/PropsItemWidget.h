#pragma once

#include "data/BonusItem.h"
#include "engine/anim/Tween.h"
#include "engine/scene/Component.h"

#include <functional>

namespace engine {
class AspectFitter;
class Image;
class Label;
class Sprite;
} // namespace engine

namespace vistoro {

/// A reward on a chest's or a level's last screen: the icon of a prop (or a coin) and how
/// many. It can count to another number, and send copies of its icon to where the reward
/// is counted. Widgets of this kind come from the common pool.
class PropsItemWidget : public engine::Component {
public:
    static void Describe(engine::Type<PropsItemWidget>& type);

    /// The icon shows as soon as it is loaded. `isNumShowX`: "x5" in place of "5".
    void InitPropsItem(PropsType propsType, int num, bool isNumShowX);
    void InitPropsItem(const BonusItem& item, bool isNumShowX) { InitPropsItem(item.id, item.num, isNumShowX); }
    PropsItemWidget& SetIconSize(engine::Vector2 size); ///< the whole widget's
    PropsItemWidget& SetTextSize(int fontSize);
    int Num() const { return number; }

    void NumChange(int targetValue, float duration, engine::Action callback = {});

    // `nums` copies leave one after another, so that the last one lands after nearly twice
    // the duration (seconds); then the callback runs. Points are those of the interface's world.

    void CurveFlyCollectProps(const engine::Vector3& targetPos, const engine::Vector3& controlPos, int nums,
        float duration, engine::Action callback = {});
    void LineFlyCollectProps(const engine::Vector3& targetPos, int nums, float duration, engine::Action callback = {});

private:
    void ShowIcon(const engine::Ref<engine::Sprite>& sprite);
    /// `fly` starts the flight of one copy; the trail needs `trailTime` seconds after it.
    void SendCopies(int nums, float duration, float trailTime, const engine::Action& callback,
        const std::function<engine::Tween(const engine::Ref<engine::Object>&)>& fly);

    engine::Ref<engine::Image> _icon;
    engine::Ref<engine::AspectFitter> _aspectRatio; // of the icon
    engine::Ref<engine::Label> _num;
    PropsType propsType {};
    int number = 0;
};

} // namespace vistoro
