#pragma once

#include "engine/scene/Component.h"

#include <string>
#include <vector>

namespace engine {
class Toggle;
}

namespace showcase {

/// A row of languages, each written in its own letters. Choosing one changes every
/// `LocalizedLabel` on the screen at once; nobody needs to be told.
class LanguageChoice : public engine::Component {
public:
    static void Describe(engine::Type<LanguageChoice>& type);

    void OnStart() override;

private:
    std::vector<engine::Ref<engine::Toggle>> toggles;
    std::vector<std::string> codes, names; ///< in the same order
};

} // namespace showcase
