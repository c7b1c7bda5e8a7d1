#pragma once

#include "content/DownLoadTask.h"

#include <deque>
#include <map>

namespace vistoro {

/// The one queue through which all content is downloaded. It has levels, served one
/// after the other, and first come, first served within each. Nothing moves before
/// somebody starts downloaders, which the first screens do; each fetches one file at a time.
class NetworkTools {
public:
    static constexpr const char* TAG = "NetworkTools";

    // Levels of the queue; the lowest number is served first.
    static constexpr int SuperPriority = -1; ///< level lists
    static constexpr int HighPriority = 0;
    static constexpr int NormalPriority = 1;
    static constexpr int LowPriority = 2;
    static constexpr int LowLowPriority = 3;

    using Task = std::shared_ptr<DownLoadTask>;

    /// False, with an error line, for a task that waits or runs already.
    static bool AddTask(const Task& task, bool addFirst = false);
    static void AddTasks(const DownLoadTasks& tasks);
    /// Only a waiting one moves. To the front: somebody waits for it, so it also leaves the lower levels,
    /// which would come after all that is fetched ahead.
    static void MoveFirst(const Task& task, bool first);
    /// To the front, too, but those that do so in one frame keep their order: a screen fills from its top.
    /// Large ones still come one by one, or whoever has left that screen would wait for them.
    static void MoveForward(const Task& task, bool isLarge = false);
    static bool TryRemoveTask(const Task& task); ///< false when it did not wait
    static Task GetTask(); ///< takes out the next one; null when none may begin

    static void AddDownloader(int count);
    static int DownloaderCount();
    static void EnsureDownloaders(); ///< two, unless there are some; called by the first screens

    /// The last download found no room. The disk's last megabytes belong to the player's own data.
    static bool IsDiskFull();

    static void LogAllDownloadTaskQueue();
    static const std::map<int, std::deque<Task>>& DictionaryTasks(); ///< what waits, by level
    static const std::vector<Task>& DowingTasks(); ///< what is being downloaded
};

} // namespace vistoro
