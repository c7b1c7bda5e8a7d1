#pragma once

#include "content/LevelIndependentAssets.h"

#include <vector>

namespace vistoro {

/// Files that only together make something playable. Sets may share files: the picture of a
/// map is the same in every mode. Each mode's own class says which files those are.
class DownloadSet : public engine::Tracked {
public:
    using File = engine::Ref<LevelIndependentAssets>;

    const std::string& MapId() const { return Files().front()->MapId(); }
    bool IsAvailable() const; ///< all files can be used now
    float DownLoadProgress() const; ///< 0 to 1, the mean of the files
    void TryMoveFirst(); ///< before everything else that waits at the same level

protected:
    explicit DownloadSet(std::vector<File> files) : files(std::move(files)) { }

    const std::vector<File>& Files() const { return files; }
    void QueueFiles();
    /// Runs whenever a file has arrived that makes the set complete; never when it was
    /// complete before. Replaces the last action.
    void SetCompleteAction(engine::Action action);

private:
    void OnFileSaved();

    std::vector<File> files;
    engine::Action _action;
};

} // namespace vistoro
