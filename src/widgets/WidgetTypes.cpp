#include "widgets/WidgetTypes.h"

#include "engine/types/Type.h"
#include "widgets/AdapterSafeArea.h"
#include "widgets/AnimationCurvePreinstall.h"
#include "widgets/AnimationVanish.h"
#include "widgets/BalloonEffect.h"
#include "widgets/ButtonAnimation.h"
#include "widgets/ButtonToggle.h"
#include "widgets/CoinBar.h"
#include "widgets/CoinLabelView.h"
#include "widgets/DiffusionEffect.h"
#include "widgets/EffecrManager.h"
#include "widgets/FlyCoin.h"
#include "widgets/FlyCoinAtLevelView.h"
#include "widgets/FlyCoinControl.h"
#include "widgets/FlyingItem.h"
#include "widgets/FlyingItemController.h"
#include "widgets/GameItem.h"
#include "widgets/ItemGetEffectView.h"
#include "widgets/LevelErrorItem.h"
#include "widgets/LevelProgressItem.h"
#include "widgets/MoveEffect.h"
#include "widgets/PropsTrailWidget.h"
#include "widgets/RotateSelf.h"
#include "widgets/ShowItemEffect_Circle.h"
#include "widgets/SuccessEffect.h"
#include "widgets/WaveAnimation.h"

namespace vistoro {

void RegisterWidgetTypes()
{
    engine::TypeRegistry::Register<AdapterSafeArea>();
    engine::TypeRegistry::Register<AdapterBannerSafeArea>();
    engine::TypeRegistry::Register<RotateSelf>();
    engine::TypeRegistry::Register<EffecrManager>();
    engine::TypeRegistry::Register<MoveEffect>();
    engine::TypeRegistry::Register<LevelProgressItem>();
    engine::TypeRegistry::Register<LevelProgressItem_Horizontal>();
    engine::TypeRegistry::Register<TalvoFramework::ButtonAnimation>();
    engine::TypeRegistry::Register<ButtonToggle>();
    engine::TypeRegistry::Register<AnimationCurvePreinstall>();
    engine::TypeRegistry::Register<AnimationVanish>();
    engine::TypeRegistry::Register<WaveAnimation>();

    engine::TypeRegistry::Register<BalloonEffect>();
    engine::TypeRegistry::Register<CoinBar>();
    engine::TypeRegistry::Register<CoinLabelView>();
    engine::TypeRegistry::Register<DiffusionEffect>();
    engine::TypeRegistry::Register<FlyCoin>();
    engine::TypeRegistry::Register<FlyCoinAtLevelView>();
    engine::TypeRegistry::Register<FlyCoinControl>();
    engine::TypeRegistry::Register<GameItem>();
    engine::TypeRegistry::Register<ItemGetEffectView>();
    engine::TypeRegistry::Register<LevelErrorItem>();
    engine::TypeRegistry::Register<LevelQuestCoinEndPos>();
    engine::TypeRegistry::Register<PropsTrailWidget>();
    engine::TypeRegistry::Register<ShowItemEffect_Circle>();
    engine::TypeRegistry::Register<SuccessEffect>();
    engine::TypeRegistry::Register<Talvo::VFX::FlyingCoin>();
    engine::TypeRegistry::Register<Talvo::VFX::FlyingItemController>();
    engine::TypeRegistry::Register<Talvo::VFX::FlyingStar>();
    engine::TypeRegistry::Register<Talvo::VFX::TalvoVFXRoot>();
}

} // namespace vistoro
