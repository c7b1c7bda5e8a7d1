#include "widgets/CenterRow.h"

#include "engine/text/Texts.h"
#include "engine/ui/RectTransform.h"

namespace vistoro {

void CenterRow(const std::vector<engine::Ref<engine::RectTransform>>& row, const std::vector<float>& spaces)
{
    const auto spaceAfter = [&](std::size_t i) {
        return i < spaces.size() ? spaces[i] : spaces.empty() ? 0 : spaces.front();
    };
    float whole = 0;
    for (std::size_t i = 0; i < row.size(); ++i) {
        whole += row[i]->Size().x + (i + 1 < row.size() ? spaceAfter(i) : 0);
    }
    float left = -whole / 2;
    for (std::size_t i = 0; i < row.size(); ++i) {
        const float width = row[i]->Size().x;
        const float start = engine::Texts::IsRightToLeft() ? -left - width : left;
        row[i]->SetAnchoredPosition({ start + width * row[i]->Pivot().x, row[i]->AnchoredPosition().y });
        left += width + spaceAfter(i);
    }
}

} // namespace vistoro
