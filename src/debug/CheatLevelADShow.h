#pragma once

#include "core/ComponentSingleton.h"

#include <optional>

namespace vistoro {

/// Writes over a running level when its next ad comes. Off after every start.
class CheatLevelADShow : public ComponentSingleton<CheatLevelADShow> {
public:
    static void Describe(engine::Type<CheatLevelADShow>& type);

    static bool IsShowLevelAD() { return InstanceExists(); }
    static void SetLevelADShow(bool show);

    void OnUpdate() override;

private:
    std::optional<int> _newUserTime; // seconds that a new player was spared at the last look
};

} // namespace vistoro
