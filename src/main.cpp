#include "Game.h"
#include "engine/types/Failure.h"

#include <cstdio>

int main()
{
    try {
        engine::App game(vistoro::GameOptions());
        game.Run();
    } catch (...) { // no display, or no folder for the player's data
        std::fprintf(stderr, "%s\n", engine::DescribeFailure(std::current_exception()).c_str());
        return 1;
    }
}
