#include "props/RadarBoxTimeButtonWidget.h"

#include "core/EventMgr.h"
#include "engine/app/Clock.h"
#include "engine/types/Type.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "level/LevelManager.h"
#include "level/MapLevelBase.h"
#include "services/Analytics.h"
#include "store/RewardFilm.h"
#include "widgets/LevelScreen.h"
#include "widgets/MoveEffect.h"

namespace vistoro {

using engine::Ref;

void RadarBoxTimeButtonWidget::Describe(engine::Type<RadarBoxTimeButtonWidget>& type)
{
    type.Base<engine::Component>();
    type.Field("image", &RadarBoxTimeButtonWidget::image);
    type.Operation("OnClick", &RadarBoxTimeButtonWidget::OnClick);
}

void RadarBoxTimeButtonWidget::Open(int seconds, engine::Callback<void(bool)> whenClosed)
{
    durationTime = static_cast<float>(seconds);
    closed = std::move(whenClosed);
    const LevelManager& level = *LevelManager::Instance();
    Analytics::RadarBubImp(level.CurrentPlace(), level.ActiveLevelViewBase()->MapLevelBase()->ResidueTreasureCount());
}

void RadarBoxTimeButtonWidget::OnUpdate()
{
    if (isWatching || !LevelScreen::IsWatched()) {
        return;
    }
    cTime += engine::Clock::Step();
    image->SetFillAmount(1 - cTime / durationTime);
    if (cTime > durationTime) {
        Close(false);
    }
}

void RadarBoxTimeButtonWidget::OnClick()
{
    if (std::exchange(isWatching, true)) {
        return;
    }
    Analytics::RadarBubClk(static_cast<int>(durationTime - cTime));
    RewardFilm::Show(
        "main_radar", { this, &RadarBoxTimeButtonWidget::OnFilmSeen }, { this, [this] { isWatching = false; } });
}

void RadarBoxTimeButtonWidget::OnFilmSeen()
{
    Analytics::RadarGet(LevelManager::Instance()->CurrentPlace());
    Close(true);
}

void RadarBoxTimeButtonWidget::Close(bool watchAD)
{
    const Ref<engine::Object> button(&GetObject());
    if (const auto told = std::exchange(closed, {})) {
        EventMgr::Instance().Raise(MoveEffectRemoveTransform(engine::RectTransform::Of(button)));
        engine::Destroy(button);
        told(watchAD);
    }
}

} // namespace vistoro
