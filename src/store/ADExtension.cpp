#include "store/ADExtension.h"

#include "engine/app/App.h"

namespace vistoro {

namespace {

struct Films {
    ADExtension::Player player;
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

} // namespace vistoro
