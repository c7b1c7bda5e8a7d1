#pragma once

#include <csignal>
#include <sys/resource.h>

namespace engine::test {

/// While it lives, no file of this process takes another byte.
class FullDisk {
public:
    FullDisk()
    {
        signal(SIGXFSZ, SIG_IGN);
        getrlimit(RLIMIT_FSIZE, &before);
        const rlimit nothing { 0, before.rlim_max };
        setrlimit(RLIMIT_FSIZE, &nothing);
    }
    ~FullDisk() { setrlimit(RLIMIT_FSIZE, &before); }
    FullDisk(const FullDisk&) = delete;
    FullDisk& operator=(const FullDisk&) = delete;

private:
    rlimit before {};
};

} // namespace engine::test
