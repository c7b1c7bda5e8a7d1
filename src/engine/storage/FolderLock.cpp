#include "engine/storage/FolderLock.h"

#include <cerrno>

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

namespace engine {

FolderLock::~FolderLock()
{
    if (directory >= 0) {
        close(directory);
    }
}

bool FolderLock::Take(const std::string& folder)
{
    // The folder itself is locked: that leaves no file behind and works where nothing may be written.
    directory = open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    return directory < 0 || flock(directory, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK;
}

} // namespace engine
