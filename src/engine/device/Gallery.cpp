#include "engine/device/Gallery.h"

#include "engine/app/Log.h"
#include "engine/async/Routine.h"
#include "engine/device/Device.h"
#include "engine/storage/Files.h"
#include "engine/types/Failure.h"

namespace engine {

namespace {

using Notice = Callback<void(bool, const std::string&)>;

bool IsPlainName(const std::string& name)
{
    return !name.empty() && name[0] != '.' && name.find_first_of(std::string_view("/\\\0", 3)) == std::string::npos;
}

Task<> SavePicture(std::string album, std::string fileName, std::vector<std::uint8_t> picture, Notice notice)
{
    bool succeeded = false;
    std::string path;
    co_await Frames(1); // the disk may be done at once
    try {
        if (!IsPlainName(album) || !IsPlainName(fileName) || !Device::Facts().grantsPermissions) {
            throw ArgumentFailure("'" + album + "/" + fileName + "' can't be saved in the gallery", "fileName");
        }
        path = Device::Facts().picturesFolder + "/" + album + "/" + fileName;
        const FileWrite write = Files::WriteLater(path, picture);
        co_await write;
        succeeded = true;
    } catch (const Failure& failure) {
        Log::Error(failure.what());
        path.clear();
    }
    notice(succeeded, path);
}

} // namespace

void Gallery::Save(std::string album, std::string fileName, std::vector<std::uint8_t> picture, Notice notice)
{
    auto saving = SavePicture(std::move(album), std::move(fileName), std::move(picture), std::move(notice));
    Start(std::move(saving));
}

} // namespace engine
