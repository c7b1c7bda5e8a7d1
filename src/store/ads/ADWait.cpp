#include "store/ads/ADWait.h"

#include "engine/app/Clock.h"
#include "engine/scene/Object.h"
#include "engine/types/Type.h"
#include "sdk/runtime/ads/ADServiceBase.h"

namespace vistoro {

namespace {

constexpr double Longest = 3; // seconds; whoever waits for longer may play on

} // namespace

void ADWait::Describe(engine::Type<ADWait>& type)
{
    type.Base<ComponentSingletonBase>();
    type.Attribute(ComponentSingletonAttribute(EComponentSingletonType::ExitsInScene));
    type.Field("shield", &ADWait::shield);
}

void ADWait::ShowInterstitial(const std::string& placement, engine::Action onDismissed)
{
    Talvo::ADServiceBase& ads = Talvo::ADServiceBase::Instance();
    if (ads.IsInterstitialADReady()) {
        end = engine::Clock::UnscaledTime() + Longest;
        standstill.emplace();
        shield->SetActive(true);
    }
    ads.ShowInterstitialAD(placement, std::move(onDismissed));
}

void ADWait::OnUpdate()
{
    const bool isOver =
        !Talvo::ADServiceBase::Instance().IsInterstitialOpening() || engine::Clock::UnscaledTime() >= end;
    if (standstill && isOver) {
        standstill.reset();
        shield->SetActive(false);
    }
}

} // namespace vistoro
