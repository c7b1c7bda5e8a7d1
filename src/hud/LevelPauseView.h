#pragma once

#include "core/GameEvent.h"
#include "core/ViewBase.h"

namespace vistoro {

class SoundSwitches;

/// The player wants to leave the level; its screen decides how.
struct GameQuitEvent : GameEvent { };

/// The pause of a Find-it or Match level: sounds, go on, leave.
class LevelPauseView : public ViewBase {
public:
    static void Describe(engine::Type<LevelPauseView>& type);

    std::string ClassName() const override { return "LevelPauseView"; }
    std::string ViewName() const override { return "pause"; }
    EViewLayer ViewLayer() const override { return EViewLayer::PopLayer; }
    EViewShow ViewShow() const override { return EViewShow::Fade; }
    EViewClose ViewClose() const override { return EViewClose::None; }

    void Quit();

    void OnShow(const ViewDatas& datas) override;

private:
    engine::Ref<SoundSwitches> switches;
};

} // namespace vistoro
