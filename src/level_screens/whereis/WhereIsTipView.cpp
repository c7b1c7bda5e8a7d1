#include "level_screens/whereis/WhereIsTipView.h"

#include "core/ILUtil.h"
#include "core/ViewAttribute.h"
#include "data/GameConfig.h"
#include "data/WhereIsRemoteConfig.h"
#include "engine/text/Label.h"
#include "engine/types/Format.h"
#include "engine/types/Type.h"

namespace vistoro {

void WhereIsTipView::Describe(engine::Type<WhereIsTipView>& type)
{
    type.Base<ViewBase>();
    type.Attribute(ViewAttribute("Views/WhereIsTipView"));
    type.Field("text2", &WhereIsTipView::text2);
    type.Field("excitationText", &WhereIsTipView::excitationText);
}

void WhereIsTipView::OnShow(const ViewDatas& datas)
{
    ViewBase::OnShow(datas);
    constexpr int PassesForFirstCard = 5;
    const auto& cards = GameConfig::GetConfig<WhereIsRemoteConfig>()->delight_card;
    text2->SetText(engine::FormatLoaded(ILUtil::Translate("tobble_help3"), cards.empty() ? PassesForFirstCard : cards.front()));
    excitationText->SetText(engine::FormatLoaded(ILUtil::Translate("tobble_help5"), cards.size()));
}

} // namespace vistoro
