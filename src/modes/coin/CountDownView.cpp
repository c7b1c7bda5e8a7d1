#include "modes/coin/CountDownView.h"

#include "core/MusicManager.h"
#include "core/ViewAttribute.h"
#include "engine/anim/Tween.h"
#include "engine/types/Type.h"
#include "engine/ui/Image.h"
#include "hud/LevelClock.h"
#include "modes/coin/CoinLevelView.h"

namespace vistoro {

namespace {

constexpr float SmallScale = 0.3f, PopTime = 0.65f;

} // namespace

void CountDownView::Describe(engine::Type<CountDownView>& type)
{
    type.Base<ViewBase>();
    type.Attribute(ViewAttribute("Views/CountDownView"));
    type.Field("scaleTarget", &CountDownView::scaleTarget);
    type.Field("image", &CountDownView::image);
    type.Field("sprites", &CountDownView::sprites);
}

void CountDownView::OnShow(const ViewDatas& datas)
{
    ViewBase::OnShow(datas);
    StartRoutine(Count());
}

engine::Task<> CountDownView::Count()
{
    MusicManager::Instance()->PlayEffectMusic(ESoundType::AudioCountDown);
    engine::Ref<engine::Object> growing = scaleTarget;
    for (const engine::Ref<engine::Sprite>& number : sprites) {
        image->SetSprite(number);
        growing->GetTransform().SetLocalScale({ SmallScale, SmallScale, SmallScale });
        engine::ScaleTo(growing, 1, PopTime).SetEase(engine::Ease::OutBack);
        growing = &image->GetObject();
        co_await engine::Seconds(1);
    }
    CloseSelf();
}

void CountDownView::OnClose()
{
    ViewBase::OnClose();
    if (const engine::Ref<CoinLevelView> level = CoinLevelView::Running()) {
        level->Clock()->ContinueTime();
    }
}

} // namespace vistoro
