#include "home/maps/MapName.h"

#include "data/AllConfigManager.h"
#include "engine/text/Label.h"
#include "engine/text/LocalizedLabel.h"

namespace vistoro {

void ShowMapName(const engine::Ref<engine::Label>& label, const std::string& map)
{
    engine::LocalizedLabel::Write(label, [map] {
        const auto maps = AllConfigManager::NormalAndPremiumConfige();
        return maps ? maps->GetLevelNameText(map) : std::string();
    });
}

} // namespace vistoro
