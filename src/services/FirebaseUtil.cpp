#include "services/FirebaseUtil.h"

#include "core/GameLog.h"

namespace vistoro {

void FirebaseUtil::LogException(const std::exception_ptr& failure, std::string_view log)
{
    if (!log.empty()) {
        GameLog::LogError(log);
    }
    GameLog::LogError(failure);
}

void FirebaseUtil::ReportAtOnce(const std::exception_ptr& failure)
{
    engine::Log::Exception(failure);
}

void FirebaseUtil::LogMessage(std::string_view message, bool isError)
{
    isError ? GameLog::LogError(message) : GameLog::Log(message);
}

void FirebaseUtil::SetCustomData(std::string_view, std::string_view) { }

} // namespace vistoro
