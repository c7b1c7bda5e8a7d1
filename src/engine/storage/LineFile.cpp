#include "engine/storage/LineFile.h"

#include "engine/storage/Files.h"
#include "engine/types/Failure.h"

#include <cerrno>
#include <cstring>
#include <filesystem>

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

namespace engine {

LineFile::LineFile(const std::string& path, std::size_t sizeLimit) : sizeLimit(sizeLimit)
{
    Files::CreateFolder(std::filesystem::path(path).parent_path());
    file = open(path.c_str(), O_WRONLY | O_APPEND | O_CREAT | O_CLOEXEC, 0600);
    struct stat about { };
    if (file < 0 || fstat(file, &about) != 0) {
        const int reason = errno;
        if (file >= 0) {
            close(file);
        }
        throw FileFailure("Can't write '" + path + "': " + std::strerror(reason));
    }
    size = static_cast<std::size_t>(about.st_size);
}

LineFile::~LineFile()
{
    close(file);
}

std::size_t LineFile::Size()
{
    const std::lock_guard lock(mutex);
    return size;
}

void LineFile::Write(std::string_view line)
{
    const std::string text = std::string(line) + '\n';
    const std::lock_guard lock(mutex);
    if (size > sizeLimit && ftruncate(file, 0) == 0) {
        size = 0;
    }
    if (const ssize_t written = write(file, text.data(), text.size()); written > 0) {
        size += static_cast<std::size_t>(written);
    }
}

} // namespace engine
