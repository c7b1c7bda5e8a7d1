#include "engine/types/Failure.h"
#include "player/PlayScript.h"

#include <cstdio>
#include <cstdlib>
#include <cstring>

int main(int count, char** arguments)
{
    const char* script = nullptr;
    const char* outFolder = ".";
    for (int i = 1; i < count; ++i) {
        if (std::strcmp(arguments[i], "--out") == 0 && i + 1 < count) {
            outFolder = arguments[++i];
        } else {
            script = arguments[i];
        }
    }
    if (script == nullptr || std::strcmp(script, "--help") == 0) {
        std::fputs(player::PlayScript::Help().c_str(), stdout);
        return script == nullptr ? 2 : 0;
    }
    // A script plays the same for all.
    setenv("LC_ALL", "C.UTF-8", 1);
    setenv("TZ", "UTC", 1);
    try {
        player::PlayScript play(script, outFolder);
        return play.Play() ? 0 : 1;
    } catch (...) {
        std::fprintf(stderr, "%s\n", engine::DescribeFailure(std::current_exception()).c_str());
        return 2;
    }
}
