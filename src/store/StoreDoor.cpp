#include "store/StoreDoor.h"

#include "core/ILUtil.h"
#include "core/TipView.h"

namespace vistoro {

/// Nothing is sold yet, wherever the player comes from.
void StoreDoor::Open(const What&, From)
{
    TipUtil::ShowTip(ILUtil::Translate("home.store.empty"));
}

} // namespace vistoro
