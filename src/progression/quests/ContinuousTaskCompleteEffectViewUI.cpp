#include "progression/quests/ContinuousTaskCompleteEffectViewUI.h"

#include "core/EngineExtensions.h"
#include "core/ILUtil.h"
#include "core/MusicManager.h"
#include "engine/text/Label.h"
#include "engine/types/Type.h"
#include "engine/ui/RectTransform.h"
#include "level/MapLevelBase.h"

#include <algorithm>

namespace vistoro {

using engine::Object;
using engine::Ref;

namespace {

constexpr double Seconds = 1;
constexpr float Lower = 100; // than what was found, canvas units
constexpr float EdgeRoom = 20;

struct Praise {
    const char* word;
    ESoundType sound;
};
constexpr Praise Praises[] = { { "quest.amazing", ESoundType::amazing }, { "quest.good", ESoundType::good },
    { "quest.nice", ESoundType::nice } };

} // namespace

void ContinuousTaskCompleteEffectViewUI::Describe(engine::Type<ContinuousTaskCompleteEffectViewUI>& type)
{
    type.Base<Component>();
    type.Field("word", &ContinuousTaskCompleteEffectViewUI::word);
}

void ContinuousTaskCompleteEffectViewUI::Show(const engine::Vector3& worldPlace, TaskCompleteEffectType kind)
{
    const Praise& praise = Praises[static_cast<int>(kind)];
    word->SetText(ILUtil::Translate(praise.word));
    MusicManager::Instance()->PlayEffectMusic(praise.sound);

    const Ref<engine::RectTransform> rect = engine::RectTransform::Of(Ref<Object>(&GetObject()));
    rect->SetPosition(MapLevelBase::InterfacePlace(worldPlace));
    // The whole word stays on the screen.
    const float halfScreen = engine::RectTransform::Of(GetObject().Parent())->Size().x / 2;
    const float reach = std::max(halfScreen - rect->Size().x / 2 - EdgeRoom, 0.0f);
    const engine::Vector2 place = rect->AnchoredPosition();
    rect->SetAnchoredPosition({ std::clamp(place.x, -reach, reach), place.y - Lower });

    EngineExtensions::StartDelayed(*this, Seconds, { this, [this] { engine::Destroy(Ref<Object>(&GetObject())); } });
}

} // namespace vistoro
