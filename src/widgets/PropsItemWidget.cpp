#include "widgets/PropsItemWidget.h"

#include "content/GameAssetMgr.h"
#include "core/EngineExtensions.h"
#include "core/GameDefine.h"
#include "core/MusicManager.h"
#include "core/ViewMgr.h"
#include "engine/render/Texture.h"
#include "engine/scene/ObjectPool.h"
#include "engine/text/Label.h"
#include "engine/types/Format.h"
#include "engine/types/Type.h"
#include "engine/ui/Fitters.h"
#include "engine/ui/Image.h"
#include "widgets/AnimationCurvePreinstall.h"
#include "widgets/CurveUtil.h"
#include "widgets/PropsTrailWidget.h"

namespace vistoro {

using engine::Object;
using engine::Ref;
using engine::Vector3;

namespace {

constexpr const char* CopyTemplate = "PropsTrailWidget";
constexpr float CurveTrailTime = 0.3f, LineTrailTime = 1; // seconds that a copy stays after it has landed
constexpr float LineEndScale = 0.5f;

} // namespace

void PropsItemWidget::Describe(engine::Type<PropsItemWidget>& type)
{
    type.Base<Component>();
    type.Field("_icon", &PropsItemWidget::_icon);
    type.Field("_num", &PropsItemWidget::_num);
}

void PropsItemWidget::InitPropsItem(PropsType propsType, int num, bool isNumShowX)
{
    this->propsType = propsType;
    number = num;
    _num->SetText(isNumShowX ? engine::Format("x{}", num) : std::to_string(num));
    GameAssetMgr::GetPropsSprite(propsType, { this, [this, propsType](const Ref<engine::Sprite>& sprite) {
                                                 if (propsType == this->propsType) { // still the same reward
                                                     ShowIcon(sprite);
                                                 }
                                             } });
}

void PropsItemWidget::ShowIcon(const Ref<engine::Sprite>& sprite)
{
    _icon->SetOverrideSprite(sprite);
    _icon->SetNativeSize();
    if (!_aspectRatio) {
        _aspectRatio = _icon->GetComponent<engine::AspectFitter>();
    }
    _aspectRatio->SetRatio(EngineExtensions::GetAspectRatio(sprite));
    EngineExtensions::UpdateActive(_icon, true);
    EngineExtensions::UpdateActive(_num, true);
}

PropsItemWidget& PropsItemWidget::SetIconSize(engine::Vector2 size)
{
    engine::RectTransform::Of(&GetObject())->SetSizeDelta(size);
    return *this;
}

PropsItemWidget& PropsItemWidget::SetTextSize(int fontSize)
{
    _num->SetFontSize(static_cast<float>(fontSize));
    return *this;
}

void PropsItemWidget::NumChange(int targetValue, float duration, engine::Action callback)
{
    const auto show = [this](int value) {
        number = value;
        _num->SetText(engine::Format("x{}", value));
    };
    engine::KillTweens(this); // an earlier count may still run
    engine::Animate([this] { return number; }, show, targetValue, duration)
        .SetTarget(this)
        .OnComplete(std::move(callback));
}

void PropsItemWidget::CurveFlyCollectProps(
    const Vector3& targetPos, const Vector3& controlPos, int nums, float duration, engine::Action callback)
{
    const auto way = CurveUtil::GetBezierPoints({ GetTransform().Position(), controlPos, targetPos });
    SendCopies(nums, duration, CurveTrailTime, callback, [&](const Ref<Object>& copy) {
        return engine::MoveWorldPath(copy, way, duration)
            .SetEase(AnimationCurvePreinstall::Instance()->coinFlyCollectAnimationCurve);
    });
}

void PropsItemWidget::LineFlyCollectProps(const Vector3& targetPos, int nums, float duration, engine::Action callback)
{
    SendCopies(nums, duration, LineTrailTime, callback, [&](const Ref<Object>& copy) {
        engine::ScaleTo(copy, LineEndScale, duration);
        return engine::MoveWorld(copy, targetPos, duration);
    });
}

void PropsItemWidget::SendCopies(int nums, float duration, float trailTime, const engine::Action& callback,
    const std::function<engine::Tween(const Ref<Object>&)>& fly)
{
    MusicManager::Instance()->PlayEffectMusic(ESoundType::CoinCollect);
    EngineExtensions::UpdateActive(_num, false);
    const engine::Vector2 size = _icon->GetRectTransform().Size();
    for (int i = 0; i < nums; ++i) {
        const float delay = duration / static_cast<float>(nums) * static_cast<float>(i);
        const auto copy = GameDefine::CommonPool().Spawn<PropsTrailWidget>(CopyTemplate, &GetObject());
        copy->SetIcon(_icon->ActiveSprite(), size, delay + duration);
        const bool isLast = i + 1 == nums;
        const auto land = [copy, trailTime, isLast, callback] {
            copy->HideIcon();
            GameDefine::CommonPool().DespawnLater(&copy->GetObject(), trailTime, &ViewMgr::ViewPool()->GetObject());
            if (isLast) {
                callback();
            }
        };
        fly(&copy->GetObject()).SetDelay(delay).OnComplete({ copy.Get(), land });
    }
    EngineExtensions::UpdateActive(_icon, false); // its copies fly
}

} // namespace vistoro
