#include "widgets/LevelScreen.h"

#include "core/GameForegroundCheck.h"
#include "core/ViewMgr.h"
#include "engine/app/App.h"
#include "engine/types/Type.h"

namespace vistoro {

namespace {

struct Running {
    engine::Ref<LevelScreen> screen;
};

} // namespace

void LevelScreen::Describe(engine::Type<LevelScreen>& type)
{
    type.Base<ViewBase>();
}

engine::Ref<LevelScreen> LevelScreen::Current()
{
    return engine::PerRun<Running>().screen;
}

bool LevelScreen::IsWatched()
{
    const engine::Ref<LevelScreen> screen = Current();
    return screen && ViewMgr::GetTopView() == screen && GameForegroundCheck::Instance()->IsForeground();
}

void LevelScreen::SetCurrent(const engine::Ref<LevelScreen>& screen)
{
    engine::PerRun<Running>().screen = screen;
}

} // namespace vistoro
