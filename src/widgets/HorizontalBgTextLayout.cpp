#include "widgets/HorizontalBgTextLayout.h"

#include "core/EngineExtensions.h"
#include "engine/text/Label.h"
#include "engine/text/Texts.h"
#include "engine/types/Type.h"
#include "engine/ui/Layout.h"
#include "widgets/CenterRow.h"

#include <algorithm>
#include <numeric>

namespace vistoro {

using engine::Label;
using engine::Layout;
using engine::Ref;

namespace {

float WidthAt(Label& text, int fontSize)
{
    const float before = text.FontSize();
    text.SetFontSize(static_cast<float>(fontSize));
    const float width = text.PreferredSize().x;
    text.SetFontSize(before);
    return width;
}

} // namespace

void HorizontalBgTextLayout::Describe(engine::Type<HorizontalBgTextLayout>& type)
{
    type.Base<Component>();
    type.Field("TextMaxFontSize", &HorizontalBgTextLayout::TextMaxFontSize);
    type.Field("TextMinFontSize", &HorizontalBgTextLayout::TextMinFontSize);
    type.Field("bgRect", &HorizontalBgTextLayout::bgRect);
    type.Field("rectTransforms", &HorizontalBgTextLayout::rectTransforms);
    type.Field("spaces", &HorizontalBgTextLayout::spaces);
    type.Field("bgWithOffset", &HorizontalBgTextLayout::bgWithOffset);
}

void HorizontalBgTextLayout::OnCreate()
{
    engine::Texts::LanguageChanged().Add({ this, &HorizontalBgTextLayout::ChangePosition });
}

void HorizontalBgTextLayout::OnDestroy()
{
    engine::Texts::LanguageChanged().Remove({ this, &HorizontalBgTextLayout::ChangePosition });
}

void HorizontalBgTextLayout::ChangePosition()
{
    if (GetObject().IsActiveInTree()) {
        Layout::Rebuild(&bgRect->GetObject());
        EngineExtensions::StartDelayed(*this, 1, { this, &HorizontalBgTextLayout::Change });
    }
}

void HorizontalBgTextLayout::Change()
{
    SetFontSize();
    CenterRow(rectTransforms, spaces);
}

void HorizontalBgTextLayout::SetFontSize()
{
    std::vector<Ref<Label>> texts;
    for (const auto& element : rectTransforms) {
        if (const auto text = element->GetObject().GetComponent<Label>()) {
            texts.push_back(text);
        }
    }
    const auto size = static_cast<float>(FindFontSize(texts));
    for (const Ref<Label>& text : texts) {
        text->SetFontSize(size);
    }
    for (const auto& element : rectTransforms) {
        Layout::Rebuild(&element->GetObject());
    }
    Layout::Rebuild(&bgRect->GetObject());
}

/// The smallest one when none fits.
int HorizontalBgTextLayout::FindFontSize(const std::vector<Ref<Label>>& texts) const
{
    const std::size_t counted = std::min(spaces.size(), rectTransforms.size());
    float room = bgRect->Size().x + bgWithOffset
        - std::accumulate(spaces.begin(), spaces.begin() + static_cast<std::ptrdiff_t>(counted), 0.0f);
    for (const auto& element : rectTransforms) {
        room -= element->GetObject().GetComponent<Label>() ? 0 : element->Size().x;
    }
    for (int size = TextMaxFontSize; size > TextMinFontSize; --size) {
        const float width = std::accumulate(texts.begin(), texts.end(), 0.0f,
            [&](float sum, const Ref<Label>& text) { return sum + WidthAt(*text, size); });
        if (width < room) {
            return size;
        }
    }
    return TextMinFontSize;
}

} // namespace vistoro
