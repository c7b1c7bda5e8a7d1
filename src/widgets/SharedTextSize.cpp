#include "widgets/SharedTextSize.h"

#include "engine/text/Label.h"
#include "engine/types/Type.h"
#include "engine/ui/Layout.h"

#include <algorithm>

namespace vistoro {

namespace {

constexpr float SmallPrint = 0.75f; // of the largest style: badges and counts

} // namespace

void SharedTextSize::Describe(engine::Type<SharedTextSize>& type)
{
    type.Base<Component>();
}

void SharedTextSize::OnLateUpdate()
{
    engine::Layout::Settle(&GetObject());
    std::vector<Fitted> present;
    float largest = 0;
    for (const engine::Ref<engine::Label>& label : GetObject().FindComponents<engine::Label>()) {
        if (label->HasBestFit() && !label->Text().empty()) {
            present.push_back({ label, label->Text(), label->GetRectTransform().Size() });
            largest = std::max(largest, label->FontSize());
        }
    }
    std::erase_if(present, [=](const Fitted& each) { return each.label->FontSize() < largest * SmallPrint; });
    if (present == fitted) {
        return;
    }
    float shared = 0;
    for (const Fitted& each : present) {
        each.label->SetBestFitSizes(each.label->SmallestSize(), 0);
        const float size = each.label->ShownFontSize();
        shared = shared > 0 ? std::min(shared, size) : size;
    }
    for (const Fitted& each : present) {
        each.label->SetBestFitSizes(each.label->SmallestSize(), std::min(shared, each.label->FontSize()));
    }
    fitted = std::move(present);
}

} // namespace vistoro
