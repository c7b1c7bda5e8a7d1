#include "content/DownloadSet.h"

#include <algorithm>

namespace vistoro {

bool DownloadSet::IsAvailable() const
{
    return std::all_of(files.begin(), files.end(), [](const File& file) { return file->IsAvailable(); });
}

float DownloadSet::DownLoadProgress() const
{
    float sum = 0;
    for (const File& file : files) {
        sum += file->DownLoadProgress();
    }
    return sum / static_cast<float>(files.size());
}

void DownloadSet::TryMoveFirst()
{
    for (const File& file : files) {
        file->TryMoveFirst();
    }
}

void DownloadSet::QueueFiles()
{
    for (const File& file : files) {
        file->TryDownLoad();
    }
}

void DownloadSet::SetCompleteAction(engine::Action action)
{
    _action = std::move(action);
    for (const File& file : files) {
        file->OnAssetSaveComplete.Remove({ this, &DownloadSet::OnFileSaved });
        file->OnAssetSaveComplete.Add({ this, &DownloadSet::OnFileSaved });
    }
}

void DownloadSet::OnFileSaved()
{
    if (IsAvailable()) {
        _action();
    }
}

} // namespace vistoro
