#include "data/DamagedFile.h"

#include "engine/app/Log.h"
#include "engine/storage/Files.h"
#include "engine/types/Failure.h"

namespace vistoro {

void SetDamagedFileAside(const std::string& path, const std::exception_ptr& failure)
{
    std::string fate = "kept as .bad";
    try {
        engine::Files::Keep(path, path + ".bad");
    } catch (...) { // the player goes on without it
        fate = "not kept (" + engine::DescribeFailure(std::current_exception()) + ")";
    }
    engine::Log::Error(path + " can't be read, " + fate + ": " + engine::DescribeFailure(failure));
}

} // namespace vistoro
