#pragma once

#include <gtest/gtest.h>

#include <filesystem>

#include <sys/prctl.h>
#include <unistd.h>

namespace engine::test {

/// While it lives, the program runs as somebody who may read the folder but change nothing in
/// it. Only the superuser can become somebody else.
class Visitor {
public:
    static bool IsPossible() { return getuid() == 0; }
    /// Strangers may be barred from some folder on the way there, as from the superuser's home.
    static bool Reaches(std::filesystem::path place)
    {
        for (; place != place.root_path(); place = place.parent_path()) {
            if ((status(place).permissions() & std::filesystem::perms::others_exec) == std::filesystem::perms::none) {
                return false;
            }
        }
        return true;
    }

    explicit Visitor(const std::filesystem::path& folder)
    {
        using std::filesystem::perms;
        constexpr unsigned Nobody = 65534;
        const perms open =
            perms::owner_all | perms::group_read | perms::group_exec | perms::others_read | perms::others_exec;
        std::filesystem::permissions(folder, open);
        for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
            std::filesystem::permissions(entry.path(), open);
        }
        EXPECT_EQ(seteuid(Nobody), 0);
    }
    ~Visitor()
    {
        EXPECT_EQ(seteuid(getuid()), 0);
        prctl(PR_SET_DUMPABLE, 1); // or the search for leaks may not look at this process
    }
    Visitor(const Visitor&) = delete;
    Visitor& operator=(const Visitor&) = delete;
};

} // namespace engine::test
