#pragma once

#include "engine/app/App.h"

#include <filesystem>
#include <string>

#include <unistd.h>

namespace engine::bench {

/// In the system's temporary folder, and for this run alone: two may measure at the same time.
inline std::string OwnFolder(const std::string& name)
{
    return std::filesystem::temp_directory_path() / (name + "-" + std::to_string(getpid()));
}

/// A program for one benchmark: a phone's screen drawn off screen, in a data
/// folder that goes with it.
class BenchApp {
public:
    explicit BenchApp(bool draws = true) : app(Options(draws)) { }
    ~BenchApp() { std::filesystem::remove_all(app.Options().dataFolder); }

    App* operator->() { return &app; }

private:
    static AppOptions Options(bool draws)
    {
        AppOptions options;
        options.dataFolder = OwnFolder("vistoro-bench");
        options.contentFolder = VISTORO_CONTENT_DIR;
        options.windowSize = { 720, 1280 };
        options.hasWindow = false;
        options.draws = draws;
        return options;
    }

    App app;
};

} // namespace engine::bench
