#include "widgets/FlyCoin.h"

#include "core/EngineExtensions.h"
#include "engine/types/Type.h"

namespace vistoro {

void FlyCoin::Describe(engine::Type<FlyCoin>& type)
{
    type.Base<Component>();
    type.Field("ui", &FlyCoin::ui);
    type.Field("fx", &FlyCoin::fx);
    type.Field("flashFx", &FlyCoin::flashFx);
    type.Field("waitFxTime", &FlyCoin::waitFxTime);
    type.Field("waitFlashFxTime", &FlyCoin::waitFlashFxTime);
}

void FlyCoin::OnCreate()
{
    EngineExtensions::UpdateActive(flashFx, false);
}

void FlyCoin::Hide()
{
    EngineExtensions::UpdateActive(ui, false);
    EngineExtensions::UpdateActive(flashFx, true);
    StartRoutine(VanishAndDestroy());
}

engine::Task<> FlyCoin::VanishAndDestroy()
{
    co_await engine::Seconds(waitFxTime);
    EngineExtensions::UpdateActive(fx, false);
    if (waitFlashFxTime > waitFxTime) {
        co_await engine::Seconds(waitFlashFxTime - waitFxTime);
    }
    engine::Destroy(engine::Ref<engine::Object>(&GetObject()));
}

} // namespace vistoro
