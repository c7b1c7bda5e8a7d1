#include "home/StoreFragmentView.h"

#include "engine/types/Type.h"

namespace vistoro {

void StoreFragmentView::Describe(engine::Type<StoreFragmentView>& type)
{
    type.Base<ViewFragment>();
}

} // namespace vistoro
