#pragma once

#include "engine/app/App.h"
#include "engine/app/Log.h"
#include "engine/async/MainThread.h"
#include "engine/scene/Component.h"
#include "engine/scene/Scenes.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <mutex>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine::test {

/// Where the build has packed the shipped content.
std::string ContentFolder();
/// What a content server of tests serves: the files of the first map.
std::string NetworkFolder();

/// A program without window, sound or pictures, in a fresh data folder, stepped
/// by hand. It collects the log: a test fails on every complaint that it did not
/// take with `TakeComplaints`.
class AppTest : public ::testing::Test {
protected:
    AppTest();
    ~AppTest() override;

    void Step(int frames = 1, double seconds = 1.0 / 60)
    {
        for (; frames > 0; --frames) {
            OutsideWork::WaitForEnd(0);
            app->Step(seconds);
        }
    }
    /// The warnings, errors and exceptions logged so far; they are forgiven.
    std::vector<std::string> TakeComplaints()
    {
        const std::lock_guard lock(mutex);
        return std::exchange(complaints, {});
    }
    /// Whether such a line was among them; only these are forgiven.
    bool Complained(std::string_view part);
    /// A program of other options. It has the chance of this test run: always the same, unless
    /// VISTORO_SEED says another one. A test that fails tells which it was.
    void Run(AppOptions options);
    /// Ends the program and begins another one on the same data folder.
    void Restart();
    /// Begins anew with pictures of this size, drawn off screen.
    void Draw(Vector2 size);

    std::filesystem::path dataFolder;
    std::unique_ptr<App> app;

private:
    void Begin(std::optional<Vector2> pictureSize = {});

    std::mutex mutex; // lines come from every thread
    std::vector<std::string> complaints;
    int listener = 0;
};

} // namespace engine::test
