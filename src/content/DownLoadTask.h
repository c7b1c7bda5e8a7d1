#pragma once

#include "content/FileCheck.h"
#include "engine/app/Log.h"
#include "engine/net/WebRequest.h"
#include "engine/types/Callback.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace vistoro {

enum class DownLoadTaskStatus {
    None = 0,
    LineUping = 1, ///< waits in the queue
    DownLoading = 2,
    Complete = 3,
    Fail = 4,
};

/// One file to be downloaded. `NetworkTools` tries it as often as it allows; the last
/// try asks the fallback host.
class DownLoadTask : public engine::Tracked, public std::enable_shared_from_this<DownLoadTask> {
public:
    enum class EDownLoadTaskType {
        None = 0,
        Resource = 1,
        Configuration = 2, ///< stays on the main host
    };

    /// `timeout` in seconds, for the first try; 0: none. `restartCount` is the number of
    /// tries. An `InvalidOperation` while the remote configuration names no host.
    DownLoadTask(std::string filePath, const std::string& url, int priority, std::string taskID, int timeout,
        int restartCount, bool failAddFirst);

    EDownLoadTaskType DownLoadTaskType = EDownLoadTaskType::None;
    FileCheck Check; ///< an answer that doesn't pass is a failed try; none: any will do
    engine::Event<DownLoadTask&> OnSucceedCallBack; ///< the file is in place
    engine::Event<DownLoadTask&, const std::string&> OnFailCallBack; ///< after the last try, with its error

    const std::string& FilePath() const { return filePath; }
    const std::string& TaskID() const { return taskID; }
    DownLoadTaskStatus Status() const { return status; }
    int Timeout() const { return timeout; }
    int Priority() const { return priority; }
    int RestartCount() const { return restartCount; }
    const std::optional<engine::WebRequest>& Request() const { return request; } ///< of the running try

    void Redeploy(); ///< queues a task again that has ended
    void MoveFirst(bool first = true); ///< before all but the level lists, or to the back of its level
    std::string GetID() const;
    std::string GetUrl(bool isLastTry) const;
    void LogInfo(const std::string& text, engine::LogKind kind) const;

    // For the queue.

    void SetPriority(int value) { priority = value; } ///< only while it doesn't wait
    void Hurry()
    {
        isHurried = true;
        hasFailed = false;
    }
    bool IsHurried() const { return isHurried; } ///< the player waits for it, or did
    bool HasFailed() const { return hasFailed; } ///< since it was last asked for; it may be on its way again
    void SetStatus(DownLoadTaskStatus value);
    void SetRequestNull() { request.reset(); }
    virtual engine::WebRequest CreateRequest(int tryNumber);
    virtual void SetData(const engine::WebRequest&) { }
    virtual bool IsFile() const { return true; }

protected:
    /// Each try gets more time than the last one, and a task that begins anew goes on from there.
    engine::WebRequest MakeRequest(std::string address, int tryNumber);

    std::string url;

private:
    std::string filePath, taskID;
    int priority, timeout, restartCount;
    bool failAddFirst; // goes to the front of its level when it is queued again
    bool isHurried = false, hasFailed = false;
    DownLoadTaskStatus status = DownLoadTaskStatus::None;
    std::optional<engine::WebRequest> request;
};

/// A text that is needed now and not kept.
class DownloadBufferTask : public DownLoadTask {
public:
    DownloadBufferTask(const std::string& url, int priority, std::string taskID);

    std::string data; ///< after success

    engine::WebRequest CreateRequest(int tryNumber) override;
    void SetData(const engine::WebRequest& request) override { data = request.Text(); }
    bool IsFile() const override { return false; }
};

/// Several tasks that only make sense together. The first that fails takes those that
/// still wait out of the queue; the group has failed when nothing of it runs any more.
class DownLoadTasks : public engine::Tracked {
public:
    explicit DownLoadTasks(std::vector<std::shared_ptr<DownLoadTask>> tasks);

    engine::Event<DownLoadTasks&> OnSucceedCallBack;
    engine::Event<DownLoadTasks&, const std::vector<std::string>&> OnFailCallBack; ///< with all errors

    const std::vector<std::shared_ptr<DownLoadTask>>& Tasks() const { return tasks; }
    int CompleteCount() const { return succeedCount; }
    float DownLoadSchedule() const { return static_cast<float>(succeedCount) / static_cast<float>(tasks.size()); }

private:
    void OnTaskSucceed(DownLoadTask& task);
    void OnTaskFail(DownLoadTask& task, const std::string& error);
    void ReportFailure();

    std::vector<std::shared_ptr<DownLoadTask>> tasks;
    std::vector<std::string> msgs;
    int succeedCount = 0;
    int resultCount = 0; // ended or withdrawn
};

} // namespace vistoro
