#include "core/UIGray.h"

#include "engine/app/App.h"
#include "engine/ui/Graphic.h"

namespace vistoro {

namespace {

struct SharedLook {
    engine::Ref<engine::Look> gray = engine::Look::Create("Custom/UIGray");
};

} // namespace

void UIGray::SetUIGray(const engine::Ref<engine::Graphic>& graphic)
{
    graphic->SetLook(engine::PerRun<SharedLook>().gray);
}

void UIGray::Recovery(const engine::Ref<engine::Graphic>& graphic)
{
    graphic->SetLook({});
}

} // namespace vistoro
