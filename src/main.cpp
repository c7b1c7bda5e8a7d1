#include "Game.h"
#include "engine/app/Window.h"
#include "engine/types/Failure.h"

#include <cstdio>

int main()
{
    const engine::AppOptions options = vistoro::GameOptions();
    try {
        engine::App game(options);
        game.Run();
    } catch (const engine::Failure& failure) { // no display, or the game is running already
        std::fprintf(stderr, "%s\n", failure.what());
        engine::Window::ShowMessage(options.title, failure.what());
        return 1;
    }
}
