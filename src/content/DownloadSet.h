#pragma once

#include "content/LevelIndependentAssets.h"

#include <vector>

namespace vistoro {

/// Files that only together make something playable. Sets may share files: the picture of a
/// map is the same in every mode. Each mode's own class says which files those are, and has
/// the operation that queues them. A popup that waits for a level, frame by frame:
///
///     files->TryDownLoadAssets();
///     files->TryMoveFirst();
///     ...
///     label->SetText(Percent(files->DownLoadProgress()));
///     if (files->IsAvailable()) { OpenLevel(); }
///
/// A file that can't be had leaves the set as it is; the next request tries again. The level
/// itself reads each file at its `UsablePath`, and when it can't be opened:
///
///     files->DeleteLevelFiles(); // the next request fetches them anew
class DownloadSet : public engine::Tracked {
public:
    using File = engine::Ref<LevelIndependentAssets>;

    const std::string& MapId() const { return Files().front()->MapId(); }
    bool IsAvailable() const; ///< all files can be used now
    float DownLoadProgress() const; ///< 0 to 1, the mean of the files
    void QueueFiles();
    void TryMoveFirst(); ///< before everything else that waits
    /// Gives up what has not begun, also for other modes that wait for the same map.
    void TryCancelDownload();
    /// After an open that failed: whatever the level had downloaded for its map, but no picture
    /// and nothing that levels on other maps use.
    void DeleteLevelFiles();

protected:
    /// The map's own picture bundle comes first. `picture`: what lists show of the level, if
    /// that belongs to the set; it is the last of the files.
    explicit DownloadSet(std::vector<File> levelFiles, File picture = {});

    const std::vector<File>& Files() const { return files; }
    /// Runs whenever a file has arrived that makes the set complete; never when it was
    /// complete before. Replaces the last action.
    void SetCompleteAction(engine::Action action);

private:
    void OnFileSaved();

    std::vector<File> files;
    File picture; // one of them, or none
    engine::Action _action;
};

} // namespace vistoro
