#include "props/PropStore.h"

#include "core/ILUtil.h"
#include "core/TipView.h"

namespace vistoro {

void PropStore::Show(PropsType)
{
    TipUtil::ShowTip(ILUtil::Translate("home.store.empty"));
}

} // namespace vistoro
