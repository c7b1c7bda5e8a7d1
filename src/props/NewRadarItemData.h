#pragma once

#include "data/NativeDataBase.h"
#include "engine/types/DateTime.h"

namespace vistoro {

/// How often the radar's page has opened by itself today without being used.
class NewRadarItemData : public NativeDataBase<NewRadarItemData> {
public:
    static void Describe(engine::Type<NewRadarItemData>& type);

    engine::DateTime saveDataTime; ///< when the count last changed
    int showPopCount = 0;

    bool MayShowPopup() const;
    void AddPopWindowCounter();
    void RestPopWindowCounter(); ///< the player has used it

private:
    int TodaysCount() const;
    void SetCount(int count);
};

} // namespace vistoro
