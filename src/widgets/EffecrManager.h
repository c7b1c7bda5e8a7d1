#pragma once

#include "core/ComponentSingleton.h"

namespace engine {
class Template;
}

namespace vistoro {

/// The clouds that drift over a level's picture. They live below the manager, so that no
/// level takes them along when it goes.
class EffecrManager : public ComponentSingleton<EffecrManager> {
public:
    static void Describe(engine::Type<EffecrManager>& type);

    void ShowEffect();
    void HitEffect(); ///< hides them

private:
    void MakeClouds();

    engine::Ref<engine::Template> cloud;
    std::vector<engine::Ref<engine::Object>> cloudObjects;
};

} // namespace vistoro
