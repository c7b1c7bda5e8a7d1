#pragma once

#include <string_view>

namespace engine {
class TypeInfo;
}

namespace vistoro {

/// A screen by the name of its class, for those who stand on a lower floor than the
/// screen and so can't include it: the level engine leads home, and home opens levels.
///
///     ViewMgr::Instance()->ShowView(ScreenNamed("BackgroundView"), { .opened = ... });
///
/// `KeyNotFound` for a name that no registered class has.
const engine::TypeInfo& ScreenNamed(std::string_view className);

} // namespace vistoro
