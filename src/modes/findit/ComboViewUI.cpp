#include "modes/findit/ComboViewUI.h"

#include "core/EngineExtensions.h"
#include "engine/text/Label.h"
#include "engine/types/Type.h"

#include <algorithm>

namespace vistoro {

namespace {

constexpr int Highest = 999;
constexpr double Seconds = 1;

} // namespace

void ComboViewUI::Describe(engine::Type<ComboViewUI>& type)
{
    type.Base<engine::Component>();
    type.Field("number", &ComboViewUI::number);
}

void ComboViewUI::Show(int count)
{
    number->SetText(std::to_string(std::min(count, Highest)));
    EngineExtensions::StartDelayed(
        *this, Seconds, { this, [this] { engine::Destroy(engine::Ref<engine::Object>(&GetObject())); } });
}

} // namespace vistoro
