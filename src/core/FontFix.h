#pragma once

#include "engine/scene/Component.h"

namespace vistoro {

/// Marks texts in templates. It does nothing by itself.
class FontFix : public engine::Component {
public:
    static void Describe(engine::Type<FontFix>& type);
};

} // namespace vistoro
