#pragma once

#include <cstdint>
#include <string>

namespace engine {

/// The two places the program knows. Any thread.
class Folders {
public:
    /// Private and lasting: for its owner alone, without a slash at the end.
    /// `AppOptions::dataFolder`, or the user's own data folder for this program.
    static const std::string& Persistent();
    /// False where nothing can be written: the program then runs on what is there, every
    /// write fails, and whoever writes need not complain again.
    static bool IsLasting();
    /// What ships with the program; read only.
    static const std::string& Content();
    /// What the disk of the persistent folder still takes.
    static std::int64_t FreeBytes();
    /// A text for strangers: the path of the home folder, which names its owner, is "~" in it.
    static std::string WithoutHome(std::string text);

    static void Prepare(); ///< at the start of a program
};

} // namespace engine
