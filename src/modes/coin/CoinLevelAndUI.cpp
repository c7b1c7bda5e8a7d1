#include "modes/coin/CoinLevelAndUI.h"

namespace vistoro {

std::shared_ptr<::vistoro::MapLevelBase> CoinLevelAndUI::GetMapLevelBase()
{
    return std::make_shared<MapLevelCoin>(files, eMainType);
}

} // namespace vistoro
