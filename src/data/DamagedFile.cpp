#include "data/DamagedFile.h"

#include "engine/app/Log.h"
#include "engine/storage/Files.h"
#include "engine/types/Failure.h"

namespace vistoro {

void SetDamagedFileAside(const std::string& path, const std::exception_ptr& failure)
{
    engine::Log::Error(path + " is damaged, kept as .bad: " + engine::DescribeFailure(failure));
    try {
        engine::Files::Copy(path, path + ".bad");
    } catch (...) { // a full disk; the player goes on without the copy
        engine::Log::Exception(std::current_exception());
    }
}

} // namespace vistoro
