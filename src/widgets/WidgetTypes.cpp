#include "widgets/WidgetTypes.h"

#include "engine/types/Type.h"
#include "widgets/AdapterSafeArea.h"
#include "widgets/AnimationCurvePreinstall.h"
#include "widgets/AnimationVanish.h"
#include "widgets/AppearSound.h"
#include "widgets/AripartLine.h"
#include "widgets/ArrowAnimation.h"
#include "widgets/BalloonEffect.h"
#include "widgets/BeginBone.h"
#include "widgets/ButtonAnimation.h"
#include "widgets/ButtonToggle.h"
#include "widgets/ChangeImageWidth.h"
#include "widgets/ChangePositionDotX.h"
#include "widgets/ChestPicture.h"
#include "widgets/CoinBar.h"
#include "widgets/CoinLabelView.h"
#include "widgets/DiffusionEffect.h"
#include "widgets/EffecrManager.h"
#include "widgets/FlyCoin.h"
#include "widgets/FlyCoinAtLevelView.h"
#include "widgets/FlyCoinControl.h"
#include "widgets/FlyingItem.h"
#include "widgets/FlyingItemController.h"
#include "widgets/FollowsReading.h"
#include "widgets/GameItem.h"
#include "widgets/GradientText.h"
#include "widgets/HalfPageAnimation.h"
#include "widgets/HorizontalBgTextLayout.h"
#include "widgets/ItemGetEffectView.h"
#include "widgets/LevelErrorItem.h"
#include "widgets/LevelProgressItem.h"
#include "widgets/MoveEffect.h"
#include "widgets/MulSliderWidget.h"
#include "widgets/PausesUnwatched.h"
#include "widgets/PropsItemWidget.h"
#include "widgets/PropsTrailWidget.h"
#include "widgets/RewardChest.h"
#include "widgets/RotateSelf.h"
#include "widgets/SceneMarks.h"
#include "widgets/SetCenter.h"
#include "widgets/SharedTextSize.h"
#include "widgets/ShowItemEffect_Circle.h"
#include "widgets/SoundSwitches.h"
#include "widgets/SpineSequence.h"
#include "widgets/StaysOnScreen.h"
#include "widgets/SteppedReveal.h"
#include "widgets/SuccessEffect.h"
#include "widgets/TextPro.h"
#include "widgets/TextProQuad.h"
#include "widgets/TipShaderController.h"
#include "widgets/WaveAnimation.h"

namespace vistoro {

void RegisterWidgetTypes()
{
    engine::TypeRegistry::Register<AdapterSafeArea>();
    engine::TypeRegistry::Register<AdapterBannerSafeArea>();
    engine::TypeRegistry::Register<ChestPicture>();
    engine::TypeRegistry::Register<RewardChest>();
    engine::TypeRegistry::Register<RotateSelf>();
    engine::TypeRegistry::Register<EffecrManager>();
    engine::TypeRegistry::Register<MoveEffect>();
    engine::TypeRegistry::Register<LevelProgressItem>();
    engine::TypeRegistry::Register<LevelProgressItem_Horizontal>();
    engine::TypeRegistry::Register<TalvoFramework::ButtonAnimation>();
    engine::TypeRegistry::Register<AppearSound>();
    engine::TypeRegistry::Register<ButtonToggle>();
    engine::TypeRegistry::Register<AnimationCurvePreinstall>();
    engine::TypeRegistry::Register<AnimationVanish>();
    engine::TypeRegistry::Register<WaveAnimation>();
    engine::TypeRegistry::Register<GamePlay::TipShaderController>();

    engine::TypeRegistry::Register<BalloonEffect>();
    engine::TypeRegistry::Register<CoinBar>();
    engine::TypeRegistry::Register<CoinLabelView>();
    engine::TypeRegistry::Register<DiffusionEffect>();
    engine::TypeRegistry::Register<FlyCoin>();
    engine::TypeRegistry::Register<FlyCoinAtLevelView>();
    engine::TypeRegistry::Register<FlyCoinControl>();
    engine::TypeRegistry::Register<FollowsReading>();
    engine::TypeRegistry::Register<SharedTextSize>();
    engine::TypeRegistry::Register<GameItem>();
    engine::TypeRegistry::Register<ItemGetEffectView>();
    engine::TypeRegistry::Register<LevelErrorItem>();
    engine::TypeRegistry::Register<LevelQuestCoinEndPos>();
    engine::TypeRegistry::Register<PropsTrailWidget>();
    engine::TypeRegistry::Register<ShowItemEffect_Circle>();
    engine::TypeRegistry::Register<StaysOnScreen>();
    engine::TypeRegistry::Register<PausesUnwatched>();
    engine::TypeRegistry::Register<SteppedReveal>();
    engine::TypeRegistry::Register<SuccessEffect>();
    engine::TypeRegistry::Register<Talvo::VFX::FlyingCoin>();
    engine::TypeRegistry::Register<Talvo::VFX::FlyingItemController>();
    engine::TypeRegistry::Register<Talvo::VFX::FlyingStar>();
    engine::TypeRegistry::Register<Talvo::VFX::TalvoVFXRoot>();

    engine::TypeRegistry::Register<AnimationSendEvent>();
    engine::TypeRegistry::Register<AripartLine>();
    engine::TypeRegistry::Register<ArrowAnimation>();
    engine::TypeRegistry::Register<BeginBone>();
    engine::TypeRegistry::Register<ChangeImageWidth>();
    engine::TypeRegistry::Register<ChangePositionDotX>();
    engine::TypeRegistry::Register<ComponentDependency>();
    engine::TypeRegistry::Register<DontDestroy>();
    engine::TypeRegistry::Register<GradientText>();
    engine::TypeRegistry::Register<HalfPageAnimation>();
    engine::TypeRegistry::Register<Help>();
    engine::TypeRegistry::Register<HorizontalBgTextLayout>();
    engine::TypeRegistry::Register<MulSliderWidget>();
    engine::TypeRegistry::Register<PropsItemWidget>();
    engine::TypeRegistry::Register<SceneUIHelperEditorMarker>();
    engine::TypeRegistry::Register<SetCenter>();
    engine::TypeRegistry::Register<SoundSwitches>();
    engine::TypeRegistry::Register<SpineSequence>();
    engine::TypeRegistry::Register<TextPro>();
    engine::TypeRegistry::Register<TextProQuad>();
}

} // namespace vistoro
