#include "modes/findit/ComboViewUI.h"

#include "core/EngineExtensions.h"
#include "core/MusicManager.h"
#include "engine/text/Label.h"
#include "engine/types/Type.h"

#include <algorithm>

namespace vistoro {

namespace {

constexpr int Highest = 999;
constexpr double Seconds = 1;
constexpr int Steps = 5; // of the sound and the size; then they stay
constexpr float Growth = 0.08f; // of the letters, with each step

} // namespace

void ComboViewUI::Describe(engine::Type<ComboViewUI>& type)
{
    type.Base<engine::Component>();
    type.Field("word", &ComboViewUI::word);
    type.Field("number", &ComboViewUI::number);
}

void ComboViewUI::Show(int count, int first)
{
    const int step = std::clamp(count - first, 0, Steps - 1);
    for (const auto& label : { word, number }) {
        label->SetFontSize(label->FontSize() * (1 + Growth * static_cast<float>(step)));
    }
    MusicManager::Instance()->PlayEffectMusic(
        static_cast<ESoundType>(static_cast<int>(ESoundType::coin_hit_01) + step));
    number->SetText(std::to_string(std::min(count, Highest)));
    EngineExtensions::StartDelayed(
        *this, Seconds, { this, [this] { engine::Destroy(engine::Ref<engine::Object>(&GetObject())); } });
}

} // namespace vistoro
