#pragma once

#include "content/DownLoadTask.h"
#include "engine/async/Task.h"

namespace vistoro {

/// One file from the content network, in the cache or on its way there. The cache keeps
/// a single copy, named after its generation; who learns of a newer generation deletes the
/// old copy at once, so a file is either the right one or not there.
class ResourcesIndependentAssetsBase : public engine::Tracked {
public:
    engine::Event<> OnAssetSaveComplete; ///< downloaded, and in its place

    /// The action runs once, when the file is saved next. As long as one waits, a download that
    /// has failed is tried again by itself, less and less often.
    void OnceSaved(engine::Action action);

    const std::string& Generation() const { return generation; } ///< may be empty
    const std::string& Url() const { return url; }
    int Priority() const { return priority; } ///< level of the download queue
    void SetPriority(int value) { priority = value; }

    std::string LocalPath() const; ///< in the cache
    virtual std::string LocalPath_on_generation() const = 0; ///< the same without generation
    virtual std::string TaskID() const = 0;
    virtual bool IsAvailable() const; ///< can be used now
    virtual std::string UsablePath() const { return LocalPath(); } ///< where to read it
    virtual DownLoadTask::EDownLoadTaskType DownLoadTaskType() const = 0;

    /// 0 to 1. What has arrived but is not written yet counts as 0.99.
    float DownLoadProgress() const;
    void TryDownLoad(); ///< unless it is here or on its way
    bool IsOnItsWay() const; ///< queued, or being downloaded
    void TryMoveFirst(); ///< before all others, while it waits
    void TryMoveForward(bool isLarge = false); ///< likewise, but after those that have moved so in this frame
    void TryCancelDownload(); ///< only before it has begun

protected:
    ResourcesIndependentAssetsBase(int priority, FileCheck check) : priority(priority), check(std::move(check)) { }
    /// The names in the path come from outside: a file that would lie elsewhere is never
    /// available, written or deleted.
    void SetSource(std::string url, std::string generation);
    void DeleteOtherGenerations() const; ///< unless the file has none

private:
    void OnSucceed(DownLoadTask&);
    void OnFail(DownLoadTask&, const std::string&);
    static engine::Task<> TryLater(engine::Ref<ResourcesIndependentAssetsBase> file, double pause);

    std::string url, generation;
    int priority;
    FileCheck check; // what is downloaded passes it before it is here
    bool isInCache = false; // its name lies where downloads belong; who writes or deletes asks the disk, too
    std::shared_ptr<DownLoadTask> downLoadTask;
    std::vector<engine::Action> waiting;
    double pause = 0; // seconds before the last try of a file for which somebody waits
    bool isTryingLater = false;
};

} // namespace vistoro
