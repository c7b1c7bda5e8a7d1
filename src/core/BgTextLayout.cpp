#include "core/BgTextLayout.h"

#include "engine/text/Label.h"
#include "engine/text/Texts.h"
#include "engine/types/Type.h"
#include "engine/ui/Fitters.h"

namespace vistoro {

using engine::Axis;
using engine::Layout;
using engine::Ref;

namespace {

Ref<engine::Object> ObjectOf(const Ref<engine::RectTransform>& rect)
{
    return &rect->GetObject();
}

/// Whether the text's height follows its lines or stays as set.
void SetFitsHeight(const engine::Label& text, bool fits)
{
    Ref<engine::SizeFitter> fitter = text.GetComponent<engine::SizeFitter>();
    if (!fitter && fits) {
        fitter = text.GetObject().AddComponent<engine::SizeFitter>();
    }
    if (fitter) {
        fitter->SetFits(Axis::Vertical, fits);
    }
}

void LimitLines(engine::Label& text, int lineMax)
{
    const std::string content = text.Text();
    text.SetText("ABC");
    const float lineHeight = text.PreferredSize().y * text.LineSpacing();
    text.SetText(content);
    const float height = text.PreferredHeight(text.GetRectTransform().Size().x);

    const bool isOneLine = lineHeight >= height;
    const float room = isOneLine ? lineHeight : lineHeight * static_cast<float>(lineMax);
    const bool isTooLong = height > room;
    text.GetRectTransform().SetHeight(room);
    text.SetBestFit(isTooLong);
    if (isTooLong) {
        text.SetBestFitSizes(text.SmallestSize(), text.FontSize());
    }
    SetFitsHeight(text, !isOneLine && !isTooLong);
    Layout::Rebuild(&text.GetObject());
}

} // namespace

void BgTextLayout::Describe(engine::Type<BgTextLayout>& type)
{
    type.Base<Component>();
    type.Field("layoutType", &BgTextLayout::layoutType);
    type.Field("bgRect", &BgTextLayout::bgRect);
    type.Field("textRect", &BgTextLayout::textRect);
    type.Field("heightEdgeDistance", &BgTextLayout::heightEdgeDistance);
    type.Field("widthEdgeDistance", &BgTextLayout::widthEdgeDistance);
    type.Field("maxLine", &BgTextLayout::maxLine);
}

void BgTextLayout::OnCreate()
{
    engine::Texts::LanguageChanged().Add({ this, &BgTextLayout::Refresh });
}

void BgTextLayout::OnDestroy()
{
    engine::Texts::LanguageChanged().Remove({ this, &BgTextLayout::Refresh });
}

void BgTextLayout::Refresh()
{
    if (GetObject().IsActiveInTree()) {
        StartRoutine(FitNextFrame());
    }
}

engine::Task<> BgTextLayout::FitNextFrame()
{
    co_await engine::Frames(1);
    Fit();
}

void BgTextLayout::Fit()
{
    Layout::Rebuild(ObjectOf(textRect));
    if (layoutType == BgTextLayoutType::Width) {
        bgRect->SetWidth(widthEdgeDistance + textRect->Size().x);
    } else {
        if (maxLine != 0) {
            LimitLines(*textRect->GetObject().GetComponent<engine::Label>(), maxLine);
        }
        bgRect->SetHeight(heightEdgeDistance + textRect->Size().y);
    }
    Layout::Rebuild(ObjectOf(bgRect));
}

float BgTextLayout::GetFloatValue() const
{
    const engine::Vector2 difference = bgRect->Size() - textRect->Size();
    return layoutType == BgTextLayoutType::Width ? difference.x : difference.y;
}

} // namespace vistoro
