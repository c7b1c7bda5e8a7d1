#pragma once

#include <filesystem>
#include <string>
#include <vector>

namespace contentpack {

/// Builds every template and scene of the content in a folder, the way the game
/// does, and gives back what the engine complains about: unknown classes, members,
/// references, colours, texts, missing includes. Each mistake once, with file and line.
std::vector<std::string> CheckContent(const std::filesystem::path& folder);

} // namespace contentpack
