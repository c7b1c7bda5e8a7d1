#include "props/PropTypes.h"

#include "engine/types/Type.h"
#include "props/AreaTipManager.h"
#include "props/AreaTipsGuideUIView.h"
#include "props/CompassGuideUIView.h"
#include "props/CompassManager.h"
#include "props/CompassProp.h"
#include "props/CompassUIView.h"
#include "props/GetNewRadarView.h"
#include "props/HourglassesProp.h"
#include "props/MagnifiersProp.h"
#include "props/NewRadarActiveTip.h"
#include "props/NewRadarExitTip.h"
#include "props/NewRadarHelpView.h"
#include "props/NewRadarItem.h"
#include "props/NewRadarManager.h"
#include "props/NewRadarProp.h"
#include "props/NewRadarTip.h"
#include "props/PropBar.h"
#include "props/Radar.h"
#include "props/RadarBoxTimeButtonWidget.h"
#include "props/RadarImageFlyEffect.h"
#include "props/RadarOffers.h"
#include "props/ScenesImageTipBg.h"

namespace vistoro {

void RegisterPropTypes()
{
    using engine::TypeRegistry;
    TypeRegistry::Register<PropBar>();
    TypeRegistry::Register<MagnifiersProp>();
    TypeRegistry::Register<HourglassesProp>();
    TypeRegistry::Register<AreaTipManager>();
    TypeRegistry::Register<AreaTipsGuideUIView>();
    TypeRegistry::Register<CompassManager>();
    TypeRegistry::Register<CompassProp>();
    TypeRegistry::Register<CompassUIView>();
    TypeRegistry::Register<CompassGuideUIView>();
    TypeRegistry::Register<NewRadarManager>();
    TypeRegistry::Register<NewRadarProp>();
    TypeRegistry::Register<NewRadarItem>();
    TypeRegistry::Register<ScenesImageTipBg>();
    TypeRegistry::Register<NewRadarTip>();
    TypeRegistry::Register<NewRadarHelpView>();
    TypeRegistry::Register<NewRadarActiveTip>();
    TypeRegistry::Register<NewRadarExitTip>();
    TypeRegistry::Register<GetNewRadarView>();
    TypeRegistry::Register<RadarImageFlyEffect>();
    TypeRegistry::Register<RadarOffers>();
    TypeRegistry::Register<RadarBoxTimeButtonWidget>();
    TypeRegistry::Register<Radar>();
}

} // namespace vistoro
