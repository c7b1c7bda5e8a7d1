#pragma once

#include "engine/app/Log.h"
#include "engine/types/Format.h"
#include "engine/types/TypeInfo.h"
#include "engine/types/Vector.h"

#include <string>
#include <string_view>
#include <typeinfo>

namespace vistoro {

/// The game's log. A line is "> " and the message, or "> " and " [tag]::message".
/// Lines can also go to a file under "/Log/"; that is switched off. Any thread.
class GameLog {
public:
    static void Log(std::string_view message) { Write(engine::LogKind::Log, message); }
    static void LogWarning(std::string_view message) { Write(engine::LogKind::Warning, message); }
    static void LogError(std::string_view message) { Write(engine::LogKind::Error, message); }
    static void LogError(const std::exception_ptr& failure);

    static void Log(std::string_view tag, std::string_view message) { WriteTagged(engine::LogKind::Log, tag, message); }
    static void LogWarning(std::string_view tag, std::string_view message)
    {
        WriteTagged(engine::LogKind::Warning, tag, message);
    }
    static void LogError(std::string_view tag, std::string_view message)
    {
        WriteTagged(engine::LogKind::Error, tag, message);
    }

    /// With "{0}", "{1}" ... in the format.
    template <class... A> static void LogFormat(engine::FormatText<const A&...> format, const A&... arguments)
    {
        WriteFormatted(engine::LogKind::Log, engine::Format(format, arguments...));
    }
    template <class... A> static void LogWarningFormat(engine::FormatText<const A&...> format, const A&... arguments)
    {
        WriteFormatted(engine::LogKind::Warning, engine::Format(format, arguments...));
    }
    template <class... A> static void LogErrorFormat(engine::FormatText<const A&...> format, const A&... arguments)
    {
        WriteFormatted(engine::LogKind::Error, engine::Format(format, arguments...));
    }

    /// The message between colour tags, without prefix and time.
    static void LogColor(std::string_view message, const engine::Color& color);

    /// Names the folder of the log file; the start-up calls it.
    static void InitGameLog();
    static void EnableLogTime(bool isOn);
    static void EnableLogFile(bool isOn);
    static void EnableLogStack(bool isOn); ///< after each line of the file; on from the start

    static std::string GetColorText(std::string_view message, const engine::Color& color);
    /// " [tag]::message", behind the time when that is on.
    static std::string GetLogText(std::string_view tag, std::string_view message);

private:
    static void Write(engine::LogKind kind, std::string_view message);
    static void WriteTagged(engine::LogKind kind, std::string_view tag, std::string_view message);
    static void WriteFormatted(engine::LogKind kind, const std::string& message);
};

/// The same lines, tagged with the full class name of who writes them.
class GameLogExtension {
public:
    template <class T> static void Log(const T& writer, std::string_view message)
    {
        GameLog::Log(engine::ReadableName(typeid(writer)), message);
    }
    template <class T> static void LogWarning(const T& writer, std::string_view message)
    {
        GameLog::LogWarning(engine::ReadableName(typeid(writer)), message);
    }
    template <class T> static void LogError(const T& writer, std::string_view message)
    {
        GameLog::LogError(engine::ReadableName(typeid(writer)), message);
    }
};

} // namespace vistoro
