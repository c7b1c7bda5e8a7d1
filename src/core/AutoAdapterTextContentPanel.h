#pragma once

#include "engine/scene/Component.h"

#include <string>

namespace engine {
class Label;
class LocalizedLabel;
class RectTransform;
} // namespace engine

namespace vistoro {

struct EventChangeLanguage;

/// Margins in canvas units.
struct TextPadding {
    static void Describe(engine::Type<TextPadding>& type);

    int left = 0, right = 0, top = 0, bottom = 0;
};

/// A panel that is always as large as the text in it, and its margins.
class AutoAdapterTextContentPanel : public engine::Component {
public:
    static void Describe(engine::Type<AutoAdapterTextContentPanel>& type);

    void UpdateText(const std::string& value);
    void UpdatePanelSize();

    void OnCreate() override;
    void OnStart() override;

private:
    void OnChangeLanguage(const EventChangeLanguage&) { UpdatePanelSize(); }

    TextPadding padding;
    engine::Ref<engine::Label> text;
    engine::Ref<engine::LocalizedLabel> localize; ///< none: only `UpdateText` fits the panel
    engine::Ref<engine::RectTransform> _rect; // the panel's own
};

} // namespace vistoro
