#include "Game.h"

int main()
{
    engine::App game(vistoro::GameOptions());
    game.Run();
}
