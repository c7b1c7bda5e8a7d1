#pragma once

#include "engine/scene/Component.h"

namespace engine {
class Label;
}

namespace vistoro {

enum class TaskCompleteEffectType {
    Amazing = 0, ///< the last find of a task, and asked for by the time quest
    Good = 1, ///< asked for
    Nice = 2, ///< the last find
};

/// A word of praise over what was found, for a second.
class ContinuousTaskCompleteEffectViewUI : public engine::Component {
public:
    static void Describe(engine::Type<ContinuousTaskCompleteEffectViewUI>& type);
    void Show(const engine::Vector3& worldPlace, TaskCompleteEffectType kind);

private:
    engine::Ref<engine::Label> word;
};

} // namespace vistoro
