#include "engine/types/Failure.h"

namespace engine {

std::string DescribeFailure(const std::exception_ptr& failure)
{
    if (failure == nullptr) {
        return {};
    }
    try {
        std::rethrow_exception(failure);
    } catch (const Failure& known) {
        const std::string inner = DescribeFailure(known.Inner());
        return inner.empty() ? known.what() : std::string(known.what()) + ": " + inner;
    } catch (const std::exception& other) {
        return other.what();
    } catch (...) {
        return "unknown failure";
    }
}

} // namespace engine
