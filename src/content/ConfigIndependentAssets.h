#pragma once

#include "content/ResourcesIndependentAssetsBase.h"

namespace vistoro {

/// One of the level lists. They come before everything else.
class ConfigIndependentAssets final : public ResourcesIndependentAssetsBase {
public:
    ConfigIndependentAssets(std::string url, std::string fileName, std::string generation, FileCheck check);

    std::string LocalPath_on_generation() const override { return folder + fileName; }
    std::string TaskID() const override { return "GameConfig-" + fileName; }
    DownLoadTask::EDownLoadTaskType DownLoadTaskType() const override
    {
        return DownLoadTask::EDownLoadTaskType::Configuration;
    }

private:
    std::string folder, fileName;
};

} // namespace vistoro
