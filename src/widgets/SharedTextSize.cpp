#include "widgets/SharedTextSize.h"

#include "engine/text/Label.h"
#include "engine/types/Type.h"
#include "engine/ui/Layout.h"

#include <algorithm>

namespace vistoro {

void SharedTextSize::Describe(engine::Type<SharedTextSize>& type)
{
    type.Base<Component>();
}

void SharedTextSize::OnLateUpdate()
{
    engine::Layout::Settle(&GetObject());
    std::vector<Fitted> present;
    for (const engine::Ref<engine::Label>& label : GetObject().FindComponents<engine::Label>()) {
        if (label->HasBestFit() && !label->Text().empty()) {
            present.push_back({ label, label->Text(), label->GetRectTransform().Size() });
        }
    }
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
