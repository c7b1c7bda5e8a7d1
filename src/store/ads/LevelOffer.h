#pragma once

namespace vistoro {

/// Who has seen a few ads in levels is offered, once a day and in place of the next one, to be rid of them.
class LevelOffer {
public:
    static bool TryQueue(); ///< false: nothing is offered now, and the ad may come
};

} // namespace vistoro
