#include "engine/storage/FolderLock.h"

#include <cerrno>
#include <chrono>
#include <thread>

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
    for (int tries = 20;; --tries) { // one that is just ending has it for another moment
        if (directory < 0 || flock(directory, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK) {
            return true;
        }
        if (tries == 0) {
            return false;
        }
        std::this_thread::sleep_for(std::chrono::milliseconds(50));
    }
}

} // namespace engine
