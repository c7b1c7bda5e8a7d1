#include "core/GameLog.h"

#include "engine/app/Clock.h"
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"
#include "engine/types/Failure.h"
#include "engine/types/Format.h"

#include <algorithm>
#include <fstream>
#include <mutex>

namespace vistoro {

using engine::LogKind;

namespace {

constexpr const char* PreFix = "> ";

/// Lines come from every thread, also between two programs of a test run.
struct LogState {
    std::recursive_mutex mutex;
    bool writesTime = false, writesFile = false, writesStack = true;
    std::string folder;
    std::ofstream file;
};

LogState& State()
{
    static LogState state;
    return state;
}

std::string GetLogTime()
{
    const std::lock_guard lock(State().mutex);
    return State().writesTime ? engine::Calendar::Now().Format("yyyy-MM-dd-HH-mm-ss") : std::string();
}

/// One file for the run, named after the moment of its first line.
bool OpenFile(LogState& state)
{
    std::string name = engine::Calendar::Now().Format("yyyy-MM-dd-HH-mm-ss") + ".log";
    std::replace(name.begin(), name.end(), '-', '_');
    try {
        engine::Files::CreateFolder(state.folder);
        state.file.open(state.folder + name, std::ios::app);
        if (!state.file) {
            throw engine::FileFailure("Can't write '" + state.folder + name + "'");
        }
        return true;
    } catch (const engine::Failure& failure) {
        state.file = {};
        engine::Log::Error(std::string("LogToCache() ") + failure.what());
        return false;
    }
}

void LogToFile(LogKind kind, std::string_view text)
{
    LogState& state = State();
    const std::lock_guard lock(state.mutex);
    if (!state.writesFile || (!state.file.is_open() && !OpenFile(state))) {
        return;
    }
    state.file << (kind == LogKind::Log ? "[I]" : kind == LogKind::Warning ? "[W]" : "[E]") << text << std::endl;
    if (state.writesStack) {
        state.file << engine::Log::CurrentStack() << std::endl;
    }
}

} // namespace

void GameLog::LogError(const std::exception_ptr& failure)
{
    LogError(engine::DescribeFailure(failure));
}

void GameLog::Write(LogKind kind, std::string_view message)
{
    const std::string text = GetLogTime().append(message);
    engine::Log::Write({ kind, PreFix + text, {} });
    LogToFile(kind, text);
}

void GameLog::WriteTagged(LogKind kind, std::string_view tag, std::string_view message)
{
    const std::string text = GetLogText(tag, message);
    engine::Log::Write({ kind, PreFix + text, {} });
    LogToFile(kind, text);
}

void GameLog::WriteFormatted(LogKind kind, const std::string& message)
{
    const std::string line = PreFix + GetLogTime() + message;
    engine::Log::Write({ kind, line, {} });
    LogToFile(kind, line); // here the prefix is part of the text
}

void GameLog::LogColor(std::string_view message, const engine::Color& color)
{
    engine::Log::Info(GetColorText(message, color));
}

std::string GameLog::GetColorText(std::string_view message, const engine::Color& color)
{
    const auto byte = [](float part) { return static_cast<int>(std::clamp(part, 0.0f, 1.0f) * 255 + 0.5f); };
    return engine::Format(
        "<color=#{:02X}{:02X}{:02X}>{}</color>", byte(color.r), byte(color.g), byte(color.b), message);
}

void GameLog::InitGameLog()
{
    const std::lock_guard lock(State().mutex);
    State().folder = engine::Folders::Persistent() + "/Log/";
    State().file = {};
}

void GameLog::EnableLogTime(bool isOn)
{
    const std::lock_guard lock(State().mutex);
    State().writesTime = isOn;
}
void GameLog::EnableLogFile(bool isOn)
{
    const std::lock_guard lock(State().mutex);
    State().writesFile = isOn;
}
void GameLog::EnableLogStack(bool isOn)
{
    const std::lock_guard lock(State().mutex);
    State().writesStack = isOn;
}

std::string GameLog::GetLogText(std::string_view tag, std::string_view message)
{
    return GetLogTime().append(" [").append(tag).append("]::").append(message);
}

} // namespace vistoro
