#include "modes/coin/CoinLevelMapData.h"

#include "engine/types/Type.h"

namespace vistoro {

void CoinData::Describe(engine::Type<CoinData>& type)
{
    type.Field("path", &CoinData::path);
    type.Field("name", &CoinData::name);
    type.Field("locPos", &CoinData::locPos);
    type.Field("rotate", &CoinData::rotate);
    type.Field("layer", &CoinData::layer);
    type.Field("sizeType", &CoinData::sizeType);
}

void CoinLevelMapData::Describe(engine::Type<CoinLevelMapData>& type)
{
    type.Field("AnimationCoinDatas", &CoinLevelMapData::AnimationCoinDatas);
    type.Field("CoinDatas", &CoinLevelMapData::CoinDatas);
    type.Field("IlDatas", &CoinLevelMapData::IlDatas);
    type.Field("scaling", &CoinLevelMapData::scaling);
}

} // namespace vistoro
