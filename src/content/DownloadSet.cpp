#include "content/DownloadSet.h"

#include <algorithm>

namespace vistoro {

DownloadSet::DownloadSet(std::vector<File> levelFiles, File picture)
    : files(std::move(levelFiles)),
      picture(std::move(picture))
{
    if (this->picture) {
        files.push_back(this->picture);
    }
}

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

void DownloadSet::TryCancelDownload()
{
    for (const File& file : files) {
        file->TryCancelDownload();
    }
}

void DownloadSet::DeleteLevelFiles()
{
    for (const File& file : files) {
        if (file->MapId() == MapId() && file != picture) {
            file->TryDelFile();
        }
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
