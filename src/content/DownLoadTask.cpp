#include "content/DownLoadTask.h"

#include "content/NetworkTools.h"
#include "core/GameLog.h"
#include "data/CDNConfig.h"
#include "data/GameConfig.h"
#include "services/FirebaseUtil.h"

#include <filesystem>

namespace vistoro {

using engine::LogKind;
using engine::WebRequest;

DownLoadTask::DownLoadTask(std::string filePath, const std::string& url, int priority, std::string taskID, int timeout,
    int restartCount, bool failAddFirst)
    : url(GameConfig::GetConfig<CDNConfig>()->GetUrl(url, false)),
      filePath(std::move(filePath)),
      taskID(std::move(taskID)),
      priority(priority),
      timeout(timeout),
      restartCount(restartCount),
      failAddFirst(failAddFirst)
{
}

void DownLoadTask::Redeploy()
{
    status = DownLoadTaskStatus::None;
    GameLog::LogWarning("重新下载" + taskID);
    if (failAddFirst) {
        LogInfo("下载失败但是仍重新放在队头进行下载", LogKind::Log);
    }
    NetworkTools::AddTask(shared_from_this(), failAddFirst);
}

void DownLoadTask::MoveFirst(bool first)
{
    NetworkTools::MoveFirst(shared_from_this(), first);
}

void DownLoadTask::SetStatus(DownLoadTaskStatus value)
{
    status = value;
    hasFailed |= value == DownLoadTaskStatus::Fail;
}

std::string DownLoadTask::GetID() const
{
    return taskID.empty() ? std::filesystem::path(filePath).filename().string() : taskID;
}

std::string DownLoadTask::GetUrl(bool isLastTry) const
{
    return isLastTry ? GameConfig::GetConfig<CDNConfig>()->GetUrl(url, true) : url;
}

void DownLoadTask::LogInfo(const std::string& text, LogKind kind) const
{
    const std::string line = "[ID:" + GetID() + ", URL:" + (request ? request->Url() : url) + "] " + text;
    if (kind == LogKind::Error) {
        GameLog::LogError(NetworkTools::TAG, line);
    } else if (kind == LogKind::Warning) {
        GameLog::LogWarning(NetworkTools::TAG, line);
    } else if (kind == LogKind::Log) {
        GameLog::Log(NetworkTools::TAG, line);
    }
}

WebRequest DownLoadTask::CreateRequest(int tryNumber)
{
    const bool isLastTry = tryNumber + 1 == restartCount;
    return MakeRequest(DownLoadTaskType == EDownLoadTaskType::Configuration ? url : GetUrl(isLastTry), tryNumber);
}

WebRequest DownLoadTask::MakeRequest(std::string address, int tryNumber)
{
    timeout *= tryNumber + 1;
    request = WebRequest::Get(std::move(address));
    request->SetTimeout(timeout);
    return *request;
}

DownloadBufferTask::DownloadBufferTask(const std::string& url, int priority, std::string taskID)
    : DownLoadTask({}, url, priority, std::move(taskID), 90, 3, false)
{
}

WebRequest DownloadBufferTask::CreateRequest(int tryNumber)
{
    url = GetUrl(tryNumber + 1 == RestartCount());
    FirebaseUtil::LogMessage("Start request url : " + url, true);
    return MakeRequest(url, tryNumber);
}

DownLoadTasks::DownLoadTasks(std::vector<std::shared_ptr<DownLoadTask>> tasks) : tasks(std::move(tasks))
{
    for (const auto& task : this->tasks) {
        task->OnSucceedCallBack.Add({ this, &DownLoadTasks::OnTaskSucceed });
        task->OnFailCallBack.Add({ this, &DownLoadTasks::OnTaskFail });
    }
}

void DownLoadTasks::OnTaskSucceed(DownLoadTask&)
{
    ++succeedCount;
    ++resultCount;
    if (CompleteCount() == static_cast<int>(tasks.size())) {
        OnSucceedCallBack(*this);
    }
    ReportFailure();
}

void DownLoadTasks::OnTaskFail(DownLoadTask&, const std::string& error)
{
    ++resultCount;
    msgs.push_back(error);
    if (msgs.size() == 1) {
        for (const auto& task : tasks) {
            resultCount += NetworkTools::TryRemoveTask(task) ? 1 : 0;
        }
    }
    ReportFailure();
}

void DownLoadTasks::ReportFailure()
{
    if (!msgs.empty() && resultCount == static_cast<int>(tasks.size())) {
        OnFailCallBack(*this, msgs);
    }
}

} // namespace vistoro
