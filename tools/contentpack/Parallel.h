#pragma once

#include <cstddef>
#include <functional>

namespace contentpack {

/// Calls `work` for each number below `count`, on all cores. The first failure is
/// raised again at the end.
void InParallel(std::size_t count, const std::function<void(std::size_t)>& work);

} // namespace contentpack
