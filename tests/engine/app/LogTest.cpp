#include "engine/app/Log.h"
#include "engine/types/Failure.h"

#include <gtest/gtest.h>

#include <atomic>
#include <memory>
#include <string>
#include <thread>
#include <vector>

namespace engine {
namespace {

class LogTest : public ::testing::Test {
protected:
    ~LogTest() override
    {
        for (const int number : listeners) {
            Log::RemoveListener(number);
        }
    }
    void Listen(std::function<void(const LogLine&)> listener)
    {
        listeners.push_back(Log::AddListener(std::move(listener)));
    }

    std::vector<int> listeners;
};

TEST_F(LogTest, ListenersWriteWithoutAnsweringEachOther)
{
    std::string first, second;
    Listen([&](const LogLine& line) {
        first += line.text + ";";
        Log::Info("from the first");
    });
    Listen([&](const LogLine& line) {
        second += line.text + ";";
        Log::Info("from the second");
        throw FormatFailure("and it fails");
    });
    Log::Warning("<color=#FF0000>text</color>");
    EXPECT_EQ(first, "<color=#FF0000>text</color>;from the second;");
    EXPECT_EQ(second, "from the first;<color=#FF0000>text</color>;");
}

TEST_F(LogTest, TellsWhatCausedAFailure)
{
    LogLine seen;
    Listen([&](const LogLine& line) { seen = line; });
    Log::Exception(
        std::make_exception_ptr(FileFailure("No save", std::make_exception_ptr(ArgumentFailure("Bad name", "name")))));
    EXPECT_EQ(seen.kind, LogKind::Exception);
    EXPECT_EQ(seen.text, "No save: Bad name");
    Log::Exception(std::make_exception_ptr(5));
    EXPECT_EQ(seen.text, "unknown failure");
}

TEST_F(LogTest, EveryThreadMayWrite)
{
    std::atomic<int> count = 0;
    Listen([&](const LogLine&) { ++count; });
    std::vector<std::thread> threads;
    for (int i = 0; i < 4; ++i) {
        threads.emplace_back([] {
            for (int line = 0; line < 50; ++line) {
                Log::RemoveListener(Log::AddListener([](const LogLine&) {}));
                Log::Info("line");
            }
        });
    }
    for (std::thread& thread : threads) {
        thread.join();
    }
    EXPECT_EQ(count, 200);
}

TEST_F(LogTest, ARemovedListenerHasEnded)
{
    Log::SetPrinting(false);
    std::atomic<bool> isOver = false, wasLate = false;
    std::thread writer([&] {
        while (!isOver) {
            Log::Info("line");
        }
    });
    for (int i = 0; i < 2000; ++i) {
        const auto isRemoved = std::make_shared<std::atomic<bool>>(false);
        const int number = Log::AddListener([&wasLate, isRemoved](const LogLine&) {
            std::this_thread::yield();
            wasLate = wasLate || *isRemoved;
        });
        std::this_thread::yield();
        Log::RemoveListener(number);
        *isRemoved = true;
    }
    isOver = true;
    writer.join();
    Log::SetPrinting(true);
    EXPECT_FALSE(wasLate);
}

TEST_F(LogTest, ErrorsTellWhereTheyWereWritten)
{
    std::vector<LogLine> lines;
    const int listener = Log::AddListener([&](const LogLine& line) { lines.push_back(line); });
    Log::Info("fine");
    Log::Error("broken");
    Log::RemoveListener(listener);
    ASSERT_EQ(lines.size(), 2u);
    EXPECT_EQ(lines[0].stack, "");
    EXPECT_NE(lines[1].stack.find("engine_tests"), std::string::npos);
}

} // namespace
} // namespace engine
