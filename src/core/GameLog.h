#pragma once

#include "engine/app/Log.h"
#include "engine/types/Vector.h"

#include <fmt/format.h>

#include <string>
#include <string_view>

namespace vistoro {

/// The game's log. A line is "> " and the message, or "> " and " [tag]::message".
/// Lines can also go to a file under "/Log/"; that is switched off.
class GameLog {
public:
    static void Log(std::string_view message) { Write(engine::LogKind::Log, message); }
    static void LogWarning(std::string_view message) { Write(engine::LogKind::Warning, message); }
    static void LogError(std::string_view message) { Write(engine::LogKind::Error, message); }
    static void LogError(const std::exception_ptr& failure) { LogError(engine::DescribeFailure(failure)); }

    static void Log(std::string_view tag, std::string_view message)
    {
        Write(engine::LogKind::Log, GetLogText(tag, message));
    }
    static void LogWarning(std::string_view tag, std::string_view message)
    {
        Write(engine::LogKind::Warning, GetLogText(tag, message));
    }
    static void LogError(std::string_view tag, std::string_view message)
    {
        Write(engine::LogKind::Error, GetLogText(tag, message));
    }

    /// With "{0}", "{1}" ... in the format.
    template <class... A> static void LogFormat(std::string_view format, const A&... arguments)
    {
        Log(fmt::format(fmt::runtime(format), arguments...));
    }
    template <class... A> static void LogWarningFormat(std::string_view format, const A&... arguments)
    {
        LogWarning(fmt::format(fmt::runtime(format), arguments...));
    }
    template <class... A> static void LogErrorFormat(std::string_view format, const A&... arguments)
    {
        LogError(fmt::format(fmt::runtime(format), arguments...));
    }

    /// The message between colour tags, without prefix and time.
    static void LogColor(std::string_view message, const engine::Color& color);

    /// Names the folder of the log file.
    static void InitGameLog();

    /// Settings of the run.
    struct Settings {
        bool EnableLogTime = false;
        bool EnableLogFile = false;
        bool EnableLogStack = true;
        std::string LogFileDir;
        std::string LogFileName;
    };
    static Settings& GetSettings();

private:
    static std::string GetLogTime();
    static std::string GetLogText(std::string_view tag, std::string_view message);
    static void Write(engine::LogKind kind, std::string_view text);
};

} // namespace vistoro
