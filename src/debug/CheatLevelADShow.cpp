#include "debug/CheatLevelADShow.h"

#include "engine/console/Overlay.h"
#include "engine/render/Screen.h"
#include "engine/types/Format.h"
#include "engine/types/Type.h"
#include "level/LevelManager.h"
#include "sdk/runtime/ads/ADServiceBase.h"

#include <string>
#include <vector>

namespace vistoro {

namespace {

constexpr float LetterHeight = 0.028f; // of the screen
constexpr float LineHeight = 100; // pixels
constexpr engine::Color Yellow { 1, 1, 0, 1 };

} // namespace

void CheatLevelADShow::Describe(engine::Type<CheatLevelADShow>& type)
{
    type.Base<ComponentSingletonBase>();
    type.Attribute(ComponentSingletonAttribute(EComponentSingletonType::CreateOnNewSceneObject));
}

void CheatLevelADShow::SetLevelADShow(bool show)
{
    show ? TouchInstance() : DestroyInstance(true);
}

void CheatLevelADShow::OnUpdate()
{
    const auto& shell = LevelManager::Instance()->ActiveLevelViewBase();
    const std::optional<float> untilAd = LevelManager::Instance()->GetRemainTime();
    if (!shell || !shell->LevelViewBase() || !untilAd) {
        return;
    }
    if (const std::optional<int> spared = LevelManager::NewPlayerTime()) {
        _newUserTime = spared;
    }
    std::vector<std::string> lines;
    if (_newUserTime) {
        lines.push_back(engine::Format("New User Time:{:05.2f}", static_cast<float>(*_newUserTime)));
    }
    lines.push_back(engine::Format("AD Time:{:05.2f}", *untilAd));
    const bool isReady = Talvo::ADServiceBase::Instance().IsInterstitialADReady();
    lines.push_back(std::string("Inter Ready:") + (isReady ? "True" : "False"));

    const auto width = static_cast<float>(engine::Screen::Width());
    const float size = std::floor(static_cast<float>(engine::Screen::Height()) * LetterHeight);
    for (std::size_t i = 0; i < lines.size(); ++i) {
        engine::Overlay::ShowText(lines[i], { 0, static_cast<float>(i) * LineHeight, width, LineHeight }, size, Yellow);
    }
}

} // namespace vistoro
