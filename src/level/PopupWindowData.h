#pragma once

#include "data/NativeDataBase.h"
#include "engine/types/DateTime.h"

#include <string>
#include <vector>

namespace vistoro {

/// Which home popups have been shown today. Their day is that of the events, to which they invite.
class PopupWindowData : public NativeDataBase<PopupWindowData> {
public:
    static void Describe(engine::Type<PopupWindowData>& type);

    engine::DateTime SaveData; ///< when the list was last emptied
    std::vector<std::string> TheDataShowViewName;

    void Refresh(); ///< begins an empty list on another day
};

} // namespace vistoro
