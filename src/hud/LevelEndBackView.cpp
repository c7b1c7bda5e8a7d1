#include "hud/LevelEndBackView.h"

#include "core/EngineExtensions.h"
#include "core/ViewAttribute.h"
#include "core/ViewMgr.h"
#include "engine/types/Type.h"
#include "widgets/LevelScreen.h"

namespace vistoro {

namespace {

constexpr double FadeTime = 0.4; // seconds, with a little to spare

} // namespace

void LevelEndBackView::Describe(engine::Type<LevelEndBackView>& type)
{
    type.Base<ViewBase>();
    type.Attribute(ViewAttribute("Views/LevelEndBackView"));
}

void LevelEndBackView::Cover(engine::Action covered)
{
    if (const engine::Ref<LevelScreen> screen = LevelScreen::Current()) {
        screen->SetViewClickActive(false); // no tap opens a view that would outlive the level
    }
    const auto wait = [covered](const engine::Ref<LevelEndBackView>& view) {
        EngineExtensions::StartDelayed(*view, FadeTime, covered);
    };
    ViewMgr::Instance()->ShowView<LevelEndBackView>({ .opened = wait, .failed = covered });
}

} // namespace vistoro
