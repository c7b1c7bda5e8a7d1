#include "props/RadarOffers.h"

#include "core/EventMgr.h"
#include "data/GameConfig.h"
#include "data/MainMapListViewManager.h"
#include "data/PlayerDataMgr.h"
#include "engine/app/Clock.h"
#include "engine/scene/Template.h"
#include "engine/types/EnumNames.h"
#include "engine/types/Type.h"
#include "engine/ui/RectTransform.h"
#include "level/LevelEvents.h"
#include "level/LevelManager.h"
#include "level/MapLevelBase.h"
#include "props/Radar.h"
#include "props/RadarBoxTimeButtonWidget.h"
#include "props/RadarConfig.h"
#include "store/ADExtension.h"
#include "widgets/LevelScreen.h"
#include "widgets/MoveEffect.h"

#include <algorithm>

namespace vistoro {

using engine::Object;
using engine::Ref;

namespace {

const RadarConfig::RadarConfigSon& Config()
{
    return GameConfig::GetConfig<RadarConfig>()->RadarConfigAvailable();
}

bool HasOffers(const LevelManager& level)
{
    const RadarConfig::RadarConfigSon& config = Config();
    const auto& models = config.select_model;
    if (std::find(models.begin(), models.end(), engine::EnumName(level.currentLevelType)) == models.end()) {
        return false;
    }
    if (level.currentLevelType != ELevelType::Find_It || level.CurrentEMainType() != EMainType::Free) {
        return true;
    }
    const auto& maps = MainMapListViewManager::Instance().GetShowMapList(EMainType::Free);
    const auto place = std::find(maps.begin(), maps.end(), level.currentMapID()) - maps.begin() + 1;
    return place >= config.level_range_min && place <= config.level_range_max;
}

} // namespace

void RadarOffers::Describe(engine::Type<RadarOffers>& type)
{
    type.Base<engine::Component>();
    type.Field("offerButton", &RadarOffers::offerButton);
    type.Field("radarWidget", &RadarOffers::radarWidget);
}

void RadarOffers::OnCreate()
{
    EventMgr::Instance().AddListener<LevelViewShowEvent>({ this, &RadarOffers::OnLevelShown });
}

void RadarOffers::OnLevelShown(const LevelViewShowEvent&)
{
    isOpen = RadarConfig::FunctionOpen() && HasOffers(*LevelManager::Instance());
    interval = Config().interval_time;
}

void RadarOffers::OnUpdate()
{
    if (!isOpen || !LevelScreen::IsWatched()) {
        return;
    }
    CountFinds();
    const bool isWanted = Config().have_hint_open || PlayerDataMgr::Instance().MagnifierCount() <= 0;
    if (offer || radar || !isWanted) {
        time = 0;
    } else if (showCount < Config().max_times) {
        time += engine::Clock::Step();
        if (time >= static_cast<float>(interval) && ADExtension::ServesFilms()) {
            ShowOffer();
        }
    }
}

void RadarOffers::CountFinds()
{
    const int now = LevelManager::Instance()->ActiveLevelViewBase()->MapLevelBase()->TreasureFindCount();
    const int before = std::exchange(findCount, now);
    if (now == before) {
        return;
    }
    time = 0;
    if (radar) {
        radar->AddFinds(std::max(now - before, 0)); // fewer than before: the map was passed and begins anew
    }
}

Ref<Object> RadarOffers::AddToColumn(const Ref<engine::Template>& widget)
{
    const Ref<Object> added = engine::Instantiate(widget, Ref<Object>(&GetObject()));
    added->MoveToBack();
    GetComponent<MoveEffect>()->AddTransform(
        engine::RectTransform::Of(added), MoveEffect::RightSort::RadarBoxTimeButtonWidget);
    return added;
}

void RadarOffers::ShowOffer()
{
    ++showCount;
    offer = AddToColumn(offerButton)->GetComponent<RadarBoxTimeButtonWidget>();
    offer->Open(Config().duration_time, { this, &RadarOffers::OnOfferClosed });
}

/// Who doesn't want it is asked less often.
void RadarOffers::OnOfferClosed(bool watchAD)
{
    offer = {};
    time = 0;
    if (watchAD) {
        noWatchADCloseCount = 0;
        UseRadar(Config().radar_time);
    } else if (++noWatchADCloseCount >= Config().close_times) {
        interval = Config().interval_time + Config().add_time;
    }
}

void RadarOffers::UseRadar(int seconds)
{
    if (!radar) {
        const Ref<Object> added = AddToColumn(radarWidget);
        // It stays when the others slide out, since its time runs on.
        GetComponent<MoveEffect>()->SetDotOverallMove(engine::RectTransform::Of(added));
        radar = added->GetComponent<Radar>();
        radar->Open(seconds);
    }
}

} // namespace vistoro
