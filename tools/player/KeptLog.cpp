#include "player/KeptLog.h"

#include <algorithm>

namespace player {

using engine::LogKind;
using engine::LogLine;

KeptLog::KeptLog(const std::filesystem::path& file) : file(file, std::ios::app)
{
    listener = engine::Log::AddListener([this](const LogLine& line) {
        const std::lock_guard lock(mutex);
        lines.push_back(line);
        this->file << line.text << std::endl;
    });
}

KeptLog::~KeptLog()
{
    engine::Log::RemoveListener(listener);
}

bool KeptLog::Contains(std::string_view text) const
{
    const std::lock_guard lock(mutex);
    return std::ranges::any_of(lines, [text](const LogLine& line) { return line.text.find(text) != line.text.npos; });
}

std::string KeptLog::FirstError() const
{
    const std::lock_guard lock(mutex);
    const auto error = std::ranges::find_if(
        lines, [](const LogLine& line) { return line.kind != LogKind::Log && line.kind != LogKind::Warning; });
    return error == lines.end() ? std::string() : error->text;
}

std::vector<std::string> KeptLog::Last(std::size_t count) const
{
    const std::lock_guard lock(mutex);
    std::vector<std::string> last;
    for (std::size_t i = lines.size() - std::min(count, lines.size()); i < lines.size(); ++i) {
        last.push_back(lines[i].text);
    }
    return last;
}

} // namespace player
