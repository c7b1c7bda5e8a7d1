#include "core/AutoAdapterTextContentPanel.h"

#include "core/CoreEvents.h"
#include "core/EventMgr.h"
#include "engine/text/Label.h"
#include "engine/text/LocalizedLabel.h"
#include "engine/types/Type.h"
#include "engine/ui/Layout.h"

namespace vistoro {

void TextPadding::Describe(engine::Type<TextPadding>& type)
{
    type.Field("left", &TextPadding::left);
    type.Field("right", &TextPadding::right);
    type.Field("top", &TextPadding::top);
    type.Field("bottom", &TextPadding::bottom);
}

void AutoAdapterTextContentPanel::Describe(engine::Type<AutoAdapterTextContentPanel>& type)
{
    type.Base<engine::Component>();
    type.Field("padding", &AutoAdapterTextContentPanel::padding);
    type.Field("text", &AutoAdapterTextContentPanel::text);
    type.Field("localize", &AutoAdapterTextContentPanel::localize);
}

void AutoAdapterTextContentPanel::OnCreate()
{
    _rect = engine::RectTransform::Of(&GetObject());
}

void AutoAdapterTextContentPanel::OnStart()
{
    if (localize) {
        UpdatePanelSize();
        EventMgr::Instance().AddListener<EventChangeLanguage>({ this, &AutoAdapterTextContentPanel::OnChangeLanguage });
    }
}

void AutoAdapterTextContentPanel::UpdateText(const std::string& value)
{
    text->SetText(value);
    UpdatePanelSize();
}

void AutoAdapterTextContentPanel::UpdatePanelSize()
{
    engine::Layout::Rebuild(&text->GetObject());
    const engine::Vector2 size = engine::RectTransform::Of(&text->GetObject())->Size();
    _rect->SetWidth(size.x + static_cast<float>(padding.left + padding.right));
    _rect->SetHeight(size.y + static_cast<float>(padding.top + padding.bottom));
}

} // namespace vistoro
