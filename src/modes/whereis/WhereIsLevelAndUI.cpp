#include "modes/whereis/WhereIsLevelAndUI.h"

#include "core/ScreenNamed.h"
#include "core/ViewMgr.h"

namespace vistoro {

std::shared_ptr<::vistoro::MapLevelBase> WhereIsLevelAndUI::GetMapLevelBase()
{
    return std::make_shared<MapLevelWhereIs>(files);
}

void WhereIsLevelAndUI::OnOpenComplete()
{
    LevelAndUIBase::OnOpenComplete();
    ViewMgr::Instance()->TryCloseView(ScreenNamed("BackgroundView"));
}

void WhereIsLevelAndUI::OnOpenFail()
{
    files->DeleteLevelFiles(); // so that all of it comes anew
    files->WhereIsBase().TryDelFile();
    LevelAndUIBase::OnOpenFail();
}

} // namespace vistoro
