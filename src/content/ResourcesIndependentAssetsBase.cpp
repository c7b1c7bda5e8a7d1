#include "content/ResourcesIndependentAssetsBase.h"

#include "content/DownloadCache.h"
#include "content/NetworkTools.h"
#include "core/GameLog.h"
#include "engine/async/Routine.h"
#include "engine/storage/Files.h"
#include "engine/types/Failure.h"

#include <algorithm>
#include <filesystem>

namespace vistoro {

namespace {

constexpr double FirstPause = 2, LongestPause = 30; // seconds

} // namespace

void ResourcesIndependentAssetsBase::SetSource(std::string newUrl, std::string newGeneration)
{
    url = std::move(newUrl);
    generation = std::move(newGeneration);
    isInCache = DownloadCache::IsNamed(LocalPath()) && DownloadCache::IsNamed(LocalPath_on_generation());
    if (!isInCache) {
        GameLog::LogError("'" + LocalPath() + "' is no place for downloads");
    }
}

void ResourcesIndependentAssetsBase::DeleteOtherGenerations() const
{
    if (generation.empty() || !isInCache) {
        return;
    }
    const std::filesystem::path plain = LocalPath_on_generation();
    for (const std::string& file : engine::Files::ListFiles(plain.parent_path())) {
        // Names may contain "_" themselves: only the last one stands before the generation.
        const std::string name = std::filesystem::path(file).filename();
        const auto end = name.rfind('_');
        const bool isOther = end != name.npos && name.substr(0, end) == plain.filename() && end + 1 < name.size()
            && name.substr(end + 1) != generation;
        if (file == plain || isOther) {
            DownloadCache::Delete(file);
        }
    }
}

std::string ResourcesIndependentAssetsBase::LocalPath() const
{
    return LocalPath_on_generation() + (generation.empty() ? "" : "_" + generation);
}

bool ResourcesIndependentAssetsBase::IsAvailable() const
{
    // A file that is still being written can't be read yet.
    const bool isArriving = downLoadTask != nullptr && downLoadTask->Status() == DownLoadTaskStatus::DownLoading;
    return isInCache && !isArriving && engine::Files::Exists(LocalPath());
}

float ResourcesIndependentAssetsBase::DownLoadProgress() const
{
    if (IsAvailable()) {
        return 1;
    }
    return downLoadTask != nullptr && downLoadTask->Request() ? std::min(downLoadTask->Request()->Progress(), 0.99f)
                                                              : 0;
}

void ResourcesIndependentAssetsBase::TryDownLoad()
{
    if (!isInCache || IsAvailable()) {
        return;
    }
    if (downLoadTask == nullptr) {
        try {
            downLoadTask = std::make_shared<DownLoadTask>(LocalPath(), url, priority, TaskID(), 0, 2, false);
        } catch (const engine::Failure& failure) {
            GameLog::LogError(url + " 资源下载失败: " + failure.what());
            return;
        }
        downLoadTask->DownLoadTaskType = DownLoadTaskType();
        downLoadTask->Check = check;
        downLoadTask->OnSucceedCallBack.Add({ this, &ResourcesIndependentAssetsBase::OnSucceed });
        downLoadTask->OnFailCallBack.Add({ this, &ResourcesIndependentAssetsBase::OnFail });
        NetworkTools::AddTask(downLoadTask);
    } else if (!IsOnItsWay()) {
        downLoadTask->Redeploy();
    }
}

bool ResourcesIndependentAssetsBase::IsOnItsWay() const
{
    return downLoadTask != nullptr
        && (downLoadTask->Status() == DownLoadTaskStatus::LineUping
            || downLoadTask->Status() == DownLoadTaskStatus::DownLoading);
}

void ResourcesIndependentAssetsBase::TryMoveFirst()
{
    if (downLoadTask != nullptr && downLoadTask->Status() == DownLoadTaskStatus::LineUping && !IsAvailable()) {
        downLoadTask->MoveFirst();
    }
}

void ResourcesIndependentAssetsBase::TryMoveForward(bool isLarge)
{
    if (IsOnItsWay()) {
        NetworkTools::MoveForward(downLoadTask, isLarge);
    }
}

void ResourcesIndependentAssetsBase::TryCancelDownload()
{
    if (downLoadTask == nullptr || IsAvailable()) {
        return;
    }
    const DownLoadTaskStatus status = downLoadTask->Status();
    if (status == DownLoadTaskStatus::LineUping || status == DownLoadTaskStatus::Fail) {
        NetworkTools::TryRemoveTask(downLoadTask);
        downLoadTask = nullptr;
    }
}

void ResourcesIndependentAssetsBase::OnceSaved(engine::Action action)
{
    if (std::ranges::find(waiting, action) == waiting.end()) { // lists ask again with each scroll
        waiting.push_back(std::move(action));
    }
}

void ResourcesIndependentAssetsBase::OnSucceed(DownLoadTask&)
{
    pause = 0;
    const std::vector<engine::Action> actions = std::exchange(waiting, {});
    for (const engine::Action& action : actions) {
        action();
    }
    OnAssetSaveComplete(); // last, since a listener may give up the whole file
}

void ResourcesIndependentAssetsBase::OnFail(DownLoadTask&, const std::string&)
{
    GameLog::LogError(url + " 资源下载失败");
    std::erase_if(waiting, [](const engine::Action& action) { return !action.IsAlive(); });
    if (!waiting.empty() && !std::exchange(isTryingLater, true)) {
        pause = std::clamp(pause * 2, FirstPause, LongestPause);
        engine::Start(TryLater(this, pause));
    }
}

engine::Task<> ResourcesIndependentAssetsBase::TryLater(engine::Ref<ResourcesIndependentAssetsBase> file, double pause)
{
    co_await engine::Seconds(pause);
    if (file) {
        file->isTryingLater = false;
        file->TryDownLoad();
    }
}

} // namespace vistoro
