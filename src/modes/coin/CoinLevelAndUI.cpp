#include "modes/coin/CoinLevelAndUI.h"

#include "core/ScreenNamed.h"
#include "core/ViewMgr.h"

namespace vistoro {

std::shared_ptr<::vistoro::MapLevelBase> CoinLevelAndUI::GetMapLevelBase()
{
    return std::make_shared<MapLevelCoin>(files, eMainType);
}

void CoinLevelAndUI::OnOpenComplete()
{
    LevelAndUIBase::OnOpenComplete();
    ViewMgr::Instance()->CloseView(ScreenNamed("BackgroundView"));
}

void CoinLevelAndUI::OnOpenFail()
{
    files->DeleteLevelFiles(); // so that all of it comes anew
    LevelAndUIBase::OnOpenFail();
}

} // namespace vistoro
