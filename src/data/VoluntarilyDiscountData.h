#pragma once

#include "data/NativeDataBase.h"
#include "engine/types/DateTime.h"

#include <vector>

namespace vistoro {

/// The premium map that is cheaper just now; each has its turn.
class VoluntarilyDiscountData : public NativeDataBase<VoluntarilyDiscountData> {
public:
    static void Describe(engine::Type<VoluntarilyDiscountData>& type);

    std::string discountMapId;
    engine::DateTime upDateDiscountMapIdTime; ///< when it was chosen

    /// One of the candidates. When its time is over, the next that the player doesn't own.
    std::string GetDiscountMapId(const std::vector<std::string>& candidates);
};

} // namespace vistoro
