#pragma once

#include <string>

namespace engine {

/// One program for each data folder: each of two would write over what the other has saved.
/// The lock ends with its process, however that ends. Where the file system knows no locks,
/// as on some network shares, everybody gets it.
class FolderLock {
public:
    FolderLock() = default;
    ~FolderLock();
    FolderLock(const FolderLock&) = delete;
    FolderLock& operator=(const FolderLock&) = delete;

    bool Take(const std::string& folder); ///< once; false when another program has it

private:
    int directory = -1;
};

} // namespace engine
