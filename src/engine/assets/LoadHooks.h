#pragma once

#include <string>
#include <string_view>

namespace engine {

/// For tests: makes the loads of single addresses slow, stuck or broken. Blocking
/// loads can only be broken.
class LoadHooks {
public:
    static void Fail(std::string address);
    static void Delay(std::string address, double seconds); ///< counted from the request
    static void Hold(std::string address); ///< until `Clear`
    static void Clear(std::string_view address);

    /// From now on no picture is decoded; each is a single clear pixel. For tools
    /// that look at everything but pictures.
    static void SkipPictures();
    static bool ArePicturesSkipped();
};

} // namespace engine
