#pragma once

#include <exception>
#include <string>

namespace vistoro {

/// Says in one line that a stored file can't be read and why, and keeps a copy beside
/// it (".bad"): the next save replaces the file, and someone may still want to repair it.
void SetDamagedFileAside(const std::string& path, const std::exception_ptr& failure);

} // namespace vistoro
