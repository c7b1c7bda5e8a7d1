#pragma once

#include <csignal>
#include <sys/resource.h>

namespace engine::test {

/// While it lives, no file of this process takes another byte, or grows beyond some.
class FullDisk {
public:
    explicit FullDisk(rlim_t room = 0)
    {
        signal(SIGXFSZ, SIG_IGN);
        getrlimit(RLIMIT_FSIZE, &before);
        const rlimit little { room, before.rlim_max };
        setrlimit(RLIMIT_FSIZE, &little);
    }
    ~FullDisk() { setrlimit(RLIMIT_FSIZE, &before); }
    FullDisk(const FullDisk&) = delete;
    FullDisk& operator=(const FullDisk&) = delete;

private:
    rlimit before {};
};

} // namespace engine::test
