#pragma once

#include <exception>
#include <string>

namespace vistoro {

/// Says in one line that a stored file can't be read and why, and keeps it as ".bad" beside
/// it: the next save replaces the file, and it may be repaired, or readable again one day.
void SetDamagedFileAside(const std::string& path, const std::exception_ptr& failure);

} // namespace vistoro
