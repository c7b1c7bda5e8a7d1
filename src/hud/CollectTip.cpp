#include "hud/CollectTip.h"

#include "core/ILUtil.h"
#include "core/MusicManager.h"
#include "data/CurrentLevel.h"
#include "engine/text/Label.h"
#include "engine/types/Format.h"
#include "engine/types/Type.h"
#include "engine/ui/Layout.h"
#include "engine/ui/RectTransform.h"
#include "services/Analytics.h"

#include <algorithm>

namespace vistoro {

namespace {

constexpr double MapSeconds = 3; // that the map stays
constexpr float Around = 100; // room beside the name, canvas units
constexpr float MaxWidth = 1040; // canvas units
constexpr float MapWidth = 560; // that the map and its text need, canvas units

} // namespace

void CollectTip::Describe(engine::Type<CollectTip>& type)
{
    type.Base<BottomItemTip>();
    type.Field("tipText", &CollectTip::tipText);
    type.Field("_tipBg", &CollectTip::_tipBg);
    type.Field("areaTip", &CollectTip::areaTip);
    type.Field("areaTipText", &CollectTip::areaTipText);
    type.Field("areaImages", &CollectTip::areaImages);
    type.Field("nameHeight", &CollectTip::nameHeight);
    type.Field("areaHeight", &CollectTip::areaHeight);
}

void CollectTip::ShowCollectTip(const std::string& name, const Entry& entry, const std::vector<int>& areas)
{
    if (!Open(entry, !areas.empty())) { // a mere name comes back at each tap
        return;
    }
    tipText->SetText(name);
    areaTip->SetActive(!areas.empty());
    std::string numbers;
    for (const int area : areas) {
        numbers += (numbers.empty() ? "" : ",\u00A0") + std::to_string(area);
    }
    areaTipText->SetText(engine::FormatLoaded(ILUtil::Translate("zone_hint"), numbers));
    for (std::size_t i = 0; i < areaImages.size(); ++i) {
        const int area = static_cast<int>(i) + 1;
        areaImages[i]->SetActive(std::find(areas.begin(), areas.end(), area) != areas.end());
    }
    if (!areas.empty()) {
        MusicManager::Instance()->PlayEffectMusic(ESoundType::zone_bubble);
        Analytics::AreaTipsHintAnalyticsEvent(CurrentLevel::Instance().TreasureFindCount());
    }
    appearing = StartRoutine(Appear());
}

engine::Task<> CollectTip::Appear()
{
    co_await engine::Frames(1); // the tap that asked for it has passed
    const float width = std::min(engine::Layout::PreferredWidth(tipText->GetObject()) + Around, MaxWidth);
    const bool hasMap = areaTip->IsActive();
    _tipBg->SetWidth(hasMap ? std::max(width, MapWidth) : width);
    _tipBg->SetHeight(nameHeight + (hasMap ? areaHeight : 0));
    Rise();
    if (hasMap) {
        co_await HideTipsByTime(MapSeconds);
    }
}

} // namespace vistoro
