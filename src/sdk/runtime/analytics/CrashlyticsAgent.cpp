#include "sdk/runtime/analytics/CrashlyticsAgent.h"

#include "engine/app/App.h"
#include "engine/app/Clock.h"
#include "engine/app/Log.h"
#include "engine/async/MainThread.h"
#include "engine/types/Format.h"
#include "sdk/outside/CloudBackend.h"

namespace Talvo {

using engine::LogKind;
using engine::LogLine;
using engine::MainThread;

namespace {

/// Hears the log as long as the program runs.
struct Listener {
    ~Listener() { engine::Log::RemoveListener(number); }
    int number = 0;
};

const char* LetterOf(LogKind kind)
{
    switch (kind) {
    case LogKind::Exception:
        return "ex";
    case LogKind::Error:
        return "e";
    case LogKind::Warning:
        return "w";
    case LogKind::Log:
    case LogKind::Assert:
        break;
    }
    return "i";
}

void Forward(const LogLine& line)
{
    if (line.kind == LogKind::Log || line.kind == LogKind::Warning) {
        return;
    }
    const std::string text = engine::Format("{} [{}] {}\n{}",
        engine::Calendar::Now().Format("yyyy-MM-dd HH:mm:ss").substr(2), LetterOf(line.kind), line.text, line.stack);
    line.kind == LogKind::Exception ? CrashlyticsAgent::LogException(text) : CrashlyticsAgent::Log(text);
}

} // namespace

void CrashlyticsAgent::Init()
{
    Listener& listener = engine::PerRun<Listener>();
    if (listener.number == 0) {
        listener.number = engine::Log::AddListener(Forward);
        CloudBackend::Current().CollectCrashes();
    }
}

void CrashlyticsAgent::Log(const std::string& line)
{
    MainThread::Run([line] { CloudBackend::Current().AddCrashLog(line); });
}
void CrashlyticsAgent::LogException(const std::string& text)
{
    MainThread::Run([text] { CloudBackend::Current().RecordException(text); });
}
void CrashlyticsAgent::LogException(const std::exception_ptr& exception)
{
    LogException(engine::DescribeFailure(exception));
}
void CrashlyticsAgent::SetCustomKey(const std::string& key, const std::string& value)
{
    MainThread::Run([key, value] { CloudBackend::Current().SetCrashKey(key, value); });
}
void CrashlyticsAgent::SetUserId(const std::string& id)
{
    MainThread::Run([id] { CloudBackend::Current().SetCrashUser(id); });
}

} // namespace Talvo
