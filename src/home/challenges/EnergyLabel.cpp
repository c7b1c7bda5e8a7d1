#include "home/challenges/EnergyLabel.h"

#include "core/TimeUtil.h"
#include "engine/text/Label.h"
#include "engine/types/Format.h"
#include "engine/types/Type.h"
#include "engine/ui/Slider.h"
#include "progression/EnergySystem.h"

namespace vistoro {

void EnergyLabel::Describe(engine::Type<EnergyLabel>& type)
{
    type.Base<engine::Component>();
    type.Field("energyText", &EnergyLabel::energyText);
    type.Field("recoverTimeText", &EnergyLabel::recoverTimeText);
    type.Field("bar", &EnergyLabel::bar);
}

std::string EnergyLabel::GetRecoverTimeString(int seconds)
{
    return TimeUtil::ShortCountdown(seconds);
}

void EnergyLabel::OnUpdate()
{
    const engine::Ref<EnergySystem> energy = EnergySystem::Instance();
    const int points = energy->EnergyCount(), seconds = energy->GetNextPointTime();
    if (points == shownPoints && seconds == shownSeconds) {
        return;
    }
    shownPoints = points;
    shownSeconds = seconds;
    energyText->SetText(engine::Format("{0} / {1}", points, energy->GetMaxEnergyCount()));
    recoverTimeText->GetObject().SetActive(!energy->IsEnergyFull());
    recoverTimeText->SetText(GetRecoverTimeString(seconds));
    bar->SetRange(0, static_cast<float>(energy->GetMaxEnergyCount()));
    bar->SetValue(static_cast<float>(points));
}

} // namespace vistoro
