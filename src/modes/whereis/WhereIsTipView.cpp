#include "modes/whereis/WhereIsTipView.h"

#include "core/ILUtil.h"
#include "core/ViewAttribute.h"
#include "data/GameConfig.h"
#include "data/WhereIsRemoteConfig.h"
#include "engine/text/Label.h"
#include "engine/text/LocalizedLabel.h"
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
    const int passes = cards.empty() ? PassesForFirstCard : cards.front();
    engine::LocalizedLabel::Write(
        text2, [passes] { return engine::FormatLoaded(ILUtil::Translate("tobble_help3"), passes); });
    engine::LocalizedLabel::Write(excitationText,
        [count = cards.size()] { return engine::FormatLoaded(ILUtil::Translate("tobble_help5"), count); });
}

} // namespace vistoro
