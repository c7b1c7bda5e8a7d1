#include "core/CrashReports.h"

#include "engine/app/Log.h"
#include "engine/async/MainThread.h"
#include "engine/types/Failure.h"
#include "sdk/outside/CloudBackend.h"

namespace vistoro {

using Talvo::CloudBackend;

bool CrashReports::Guard(const std::function<void()>& call)
{
    try {
        call();
        return true;
    } catch (...) {
        Report(std::current_exception());
        return false;
    }
}

void CrashReports::Report(const std::exception_ptr& failure)
{
    const std::string text = engine::DescribeFailure(failure);
    engine::Log::Error(text); // as an exception it would be reported twice
    CloudBackend::Current().RecordException(text);
}

void CrashReports::AddLine(std::string line)
{
    engine::MainThread::Run([line = std::move(line)] { CloudBackend::Current().AddCrashLog(line); });
}

} // namespace vistoro
