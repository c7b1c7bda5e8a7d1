#pragma once

namespace vistoro {

/// While somebody holds one, the game stands still: no clock runs, and the back key does nothing. Several may hold
/// one at a time, and end in any order.
class Standstill {
public:
    Standstill();
    ~Standstill();
    Standstill(const Standstill&) = delete;
    Standstill& operator=(const Standstill&) = delete;
};

} // namespace vistoro
