#include "sdk/runtime/consent/Partners.h"

#include "engine/app/App.h"
#include "sdk/ZPVConfig.h"

#include <mutex>
#include <optional>
#include <utility>
#include <vector>

namespace Talvo {

namespace {

struct PartnerState {
    // Held while they are told, too: nothing overtakes what has waited. A partner may log, and come back here.
    std::recursive_mutex mutex;
    std::optional<bool> isAllowed; // none: the player hasn't answered
    std::vector<std::function<void()>> waiting;
};

PartnerState& State()
{
    return engine::PerRun<PartnerState>();
}

} // namespace

void Partners::Tell(std::function<void()> message)
{
    PartnerState& state = State();
    const std::lock_guard lock(state.mutex);
    if (!state.isAllowed) {
        state.waiting.push_back(std::move(message));
    } else if (*state.isAllowed) {
        engine::App::Guard(message);
    }
}

void Partners::Decide(bool isAllowed)
{
    PartnerState& state = State();
    const std::lock_guard lock(state.mutex);
    state.isAllowed = isAllowed;
    for (const auto& message : std::exchange(state.waiting, {})) {
        Tell(message);
    }
    if (!isAllowed) { // what an earlier yes has left
        ZPVConfig::Set_GOOGLE_ADID({});
        ZPVConfig::Set_ADJUST_DEVICE_ID("not_set");
    }
}

} // namespace Talvo
