#include "props/Radar.h"

#include "core/EventMgr.h"
#include "core/MusicManager.h"
#include "core/MyRect.h"
#include "data/GameConfig.h"
#include "data/NativeDataManager.h"
#include "engine/app/Clock.h"
#include "engine/render/Camera.h"
#include "engine/text/Label.h"
#include "engine/text/LocalizedLabel.h"
#include "engine/types/Type.h"
#include "engine/ui/RectTransform.h"
#include "level/LevelManager.h"
#include "level/MapLevelBase.h"
#include "props/NewRadarTip.h"
#include "props/RadarConfig.h"
#include "services/Analytics.h"
#include "widgets/LevelScreen.h"
#include "widgets/MoveEffect.h"
#include "widgets/VibrationController.h"

#include <algorithm>

namespace vistoro {

using engine::Ref;

namespace {

constexpr float SecondsBetweenLooks = 0.1f; // each walks through all that is hidden
constexpr float GuideSeconds = 5; // that the first radars explain themselves

} // namespace

void RadarData::Describe(engine::Type<RadarData>& type)
{
    type.Field("usedRadarCount", &RadarData::usedRadarCount);
}

void Radar::Describe(engine::Type<Radar>& type)
{
    type.Base<engine::Component>();
    type.Field("findEffect", &Radar::findEffect);
    type.Field("noFindEffect", &Radar::noFindEffect);
    type.Field("text", &Radar::text);
    type.Field("textBg", &Radar::textBg);
    type.Field("bgText", &Radar::bgText);
    type.Operation("OnClick", &Radar::OnClick);
}

void Radar::Open(int seconds)
{
    const auto data = NativeDataManager::GetNativeData<RadarData>();
    ++data->usedRadarCount;
    data->Save(true);

    const RadarConfig::RadarConfigSon& config = GameConfig::GetConfig<RadarConfig>()->RadarConfigAvailable();
    isGuide = data->usedRadarCount < config.guide_times;
    maxTime = static_cast<float>(seconds + (isGuide ? config.add_duration_time : 0));
    ShowFound(false);
    ShowBubble(isGuide ? GuideSeconds : 0);
    place = LevelManager::Instance()->CurrentPlace();
    Analytics::RadarSuccess(place);
}

void Radar::OnUpdate()
{
    if (!LevelScreen::IsWatched()) {
        return;
    }
    const float step = engine::Clock::Step();
    time += step;
    if (time > maxTime) {
        Close();
        return;
    }
    text->SetText(NewRadarTip::TimeText(maxTime - time));
    bubbleTime -= step;
    textBg->SetActive(bubbleTime > 0);
    lookTime += step;
    if (lookTime >= SecondsBetweenLooks) {
        Look();
    }
}

void Radar::Look()
{
    lookTime = 0;
    if (IsAnythingInView() == isFindEffect) {
        return;
    }
    ShowFound(!isFindEffect);
    if (isFindEffect) {
        MusicManager::Instance()->PlayEffectMusic(ESoundType::audio_radar_tips);
        VibrationController::Vibration();
    }
}

bool Radar::IsAnythingInView()
{
    const engine::Rect area = engine::Camera::Main()->VisibleArea();
    const MyRect seen = MyRect::FromLeftBottomRightTop({ area.x, area.y }, { area.Right(), area.Top() });
    const auto items = LevelManager::Instance()->ActiveLevelViewBase()->MapLevelBase()->ItemsInReach();
    return std::any_of(items.begin(), items.end(),
        [&](const Ref<engine::Object>& item) { return item && seen.Contains(item->GetTransform().Position().XY()); });
}

void Radar::ShowFound(bool isFound)
{
    isFindEffect = isFound;
    findEffect->SetActive(isFound);
    noFindEffect->SetActive(!isFound);
    bgText->SetKey(isFound ? "guide_text1" : "guide_text2");
}

void Radar::ShowBubble(float seconds)
{
    bubbleTime = std::max(bubbleTime, seconds);
    textBg->SetActive(bubbleTime > 0);
}

void Radar::Close()
{
    const Ref<engine::Object> widget(&GetObject());
    EventMgr::Instance().Raise(MoveEffectRemoveTransform(engine::RectTransform::Of(widget)));
    engine::Destroy(widget);
}

/// Its time is up, or the player has left.
void Radar::OnDestroy()
{
    Analytics::RadarResult(place, findCount, isGuide);
}

} // namespace vistoro
