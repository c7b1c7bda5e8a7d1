#include "widgets/LevelScreen.h"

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

void LevelScreen::SetCurrent(const engine::Ref<LevelScreen>& screen)
{
    engine::PerRun<Running>().screen = screen;
}

} // namespace vistoro
