#include "core/CoreTypes.h"

#include "core/AutoAdapterTextContentPanel.h"
#include "core/BgTextLayout.h"
#include "core/CoroutineTools.h"
#include "core/DialogView.h"
#include "core/FontFix.h"
#include "core/FullScreenButtonUIView.h"
#include "core/GameForegroundCheck.h"
#include "core/ILPosition.h"
#include "core/Loom.h"
#include "core/MusicManager.h"
#include "core/NoWifiPopupView.h"
#include "core/TipView.h"
#include "core/UISetting.h"
#include "core/ViewMgr.h"
#include "core/ViewVeil.h"
#include "core/WaitLoadingView.h"
#include "engine/types/Type.h"

namespace vistoro {

void RegisterCoreTypes()
{
    using engine::TypeRegistry;
    TypeRegistry::Register<CoroutineTools>();
    TypeRegistry::Register<Loom>();
    TypeRegistry::Register<GameForegroundCheck>();
    TypeRegistry::Register<MusicManager>();
    TypeRegistry::Register<ILPosition>();
    TypeRegistry::Register<AutoAdapterTextContentPanel>();
    TypeRegistry::Register<BgTextLayout>();
    TypeRegistry::Register<FontFix>();
    TypeRegistry::Register<UISetting>();
    TypeRegistry::Register<ViewMgr>();
    TypeRegistry::Register<ViewVeil>();

    TypeRegistry::Register<DialogView>();
    TypeRegistry::Register<TipView>();
    TypeRegistry::Register<WaitLoadingView>();
    TypeRegistry::Register<NoWifiPopupView>();
    TypeRegistry::Register<FullScreenButtonUIView>();
}

} // namespace vistoro
