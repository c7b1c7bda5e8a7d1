#pragma once

#include "engine/scene/Component.h"

namespace vistoro {

struct LevelPopViewCloseEvent;

/// Stands beside a view that opens over a running level: however that level ends, the view goes with it.
class ClosesWithLevel : public engine::Component {
public:
    static void Describe(engine::Type<ClosesWithLevel>& type);

    void OnEnable() override;
    void OnDisable() override;

private:
    void OnLevelClosed(const LevelPopViewCloseEvent&);
};

} // namespace vistoro
