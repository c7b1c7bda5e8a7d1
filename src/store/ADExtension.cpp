#include "store/ADExtension.h"

#include "data/InterstitialConfig.h"
#include "engine/app/App.h"

namespace vistoro {

namespace {

struct Films {
    ADExtension::Player player;
    ADExtension::Interstitial interstitial;
};

} // namespace

void ADExtension::SetPlayer(Player player)
{
    engine::PerRun<Films>().player = std::move(player);
}

bool ADExtension::ServesFilms()
{
    return engine::PerRun<Films>().player.IsAlive();
}

void ADExtension::ShowADLoadingView(
    const std::string& category, const engine::Action& reward, const engine::Action& closed)
{
    engine::PerRun<Films>().player(category, reward, closed);
}

void ADExtension::SetInterstitial(Interstitial player)
{
    engine::PerRun<Films>().interstitial = std::move(player);
}

bool ADExtension::TryShowInterstitialViewAD(const engine::Action& closed)
{
    const Interstitial& play = engine::PerRun<Films>().interstitial;
    if (!play.IsAlive() || InterstitialConfig::IsRemoveInter()) {
        return false;
    }
    play(closed);
    return true;
}

} // namespace vistoro
