#include "progression/quests/ContinuousTaskViewUIPointImage.h"

#include "core/EngineExtensions.h"
#include "engine/anim/Tween.h"
#include "engine/types/Type.h"
#include "engine/ui/Image.h"

namespace vistoro {

namespace {

constexpr float FillSeconds = 0.3f, LossSeconds = 1.4f;
constexpr float RingStart = 0.18f;

} // namespace

void ContinuousTaskViewUIPointImage::Describe(engine::Type<ContinuousTaskViewUIPointImage>& type)
{
    type.Base<Component>();
    type.Field("image", &ContinuousTaskViewUIPointImage::image);
    type.Field("green", &ContinuousTaskViewUIPointImage::green);
    type.Field("yellow", &ContinuousTaskViewUIPointImage::yellow);
    type.Field("red", &ContinuousTaskViewUIPointImage::red);
}

void ContinuousTaskViewUIPointImage::Init(float minFill, float maxFill)
{
    minFillAmount = minFill;
    maxFillAmount = maxFill;
    EngineExtensions::UpdateActive(image, false);
}

void ContinuousTaskViewUIPointImage::ShowColor(const engine::Color& color)
{
    engine::KillTweens(image);
    image->SetColor(color);
    image->SetFillAmount(maxFillAmount);
    EngineExtensions::UpdateActive(image, true);
}

void ContinuousTaskViewUIPointImage::Show(EFindTreasureType find, bool isAnimation)
{
    ShowColor(find == EFindTreasureType::Special ? yellow : green);
    if (isAnimation) {
        image->SetFillAmount(minFillAmount);
        engine::FillTo(image, maxFillAmount, FillSeconds);
    }
}

void ContinuousTaskViewUIPointImage::ClickError()
{
    ShowColor(red);
    engine::FillTo(image, RingStart, LossSeconds).OnComplete({ this, [this] {
                                                                  EngineExtensions::UpdateActive(image, false);
                                                              } });
}

} // namespace vistoro
