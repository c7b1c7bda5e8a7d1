#pragma once

#include <filesystem>
#include <string>
#include <utility>
#include <vector>

namespace contentpack {

/// One line of a place's things.txt: words, then settings such as `scale=1.2`.
struct ScriptLine {
    std::vector<std::string> words;
    std::vector<std::pair<std::string, std::string>> settings;
    std::string source; ///< "maps/hawaii/things.txt:12"
    bool isOfBase = false; ///< a variant can take away what it puts

    const std::string* Find(std::string_view name) const;
    double Number(std::string_view name, double otherwise) const;
    /// The number at this place among the words. Raises a failure when there is none.
    double Number(std::size_t word) const;
    /// Two numbers of `0.8..1.2`, or the same one twice.
    std::pair<double, double> Range(std::string_view name, double otherwise) const;
    [[noreturn]] void Fail(const std::string& reason) const;
};

/// Without comments and empty lines.
std::vector<ScriptLine> ReadScript(const std::filesystem::path& file);
std::vector<std::string> SplitNames(std::string_view list);

} // namespace contentpack
