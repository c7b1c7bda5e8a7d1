#include "modes/whereis/WhereIsTipView.h"

#include "core/ILUtil.h"
#include "core/ViewAttribute.h"
#include "data/GameConfig.h"
#include "data/NativeDataManager.h"
#include "data/WhereIsItemViewData.h"
#include "data/WhereIsRemoteConfig.h"
#include "engine/text/Label.h"
#include "engine/text/LocalizedLabel.h"
#include "engine/types/Format.h"
#include "engine/types/Type.h"
#include "progression/cards/CollectionSchedule.h"

namespace vistoro {

void WhereIsTipView::Describe(engine::Type<WhereIsTipView>& type)
{
    type.Base<ViewBase>();
    type.Attribute(ViewAttribute("Views/WhereIsTipView"));
    type.Field("text2", &WhereIsTipView::text2);
    type.Field("excitationText", &WhereIsTipView::excitationText);
    type.Field("firstCard", &WhereIsTipView::firstCard);
}

void WhereIsTipView::OnShow(const ViewDatas& datas)
{
    ViewBase::OnShow(datas);
    const bool hasCardsToWin = !NativeDataManager::GetNativeData<WhereIsItemViewData>()->IsAlbumFull();
    for (const engine::Ref<engine::Object>& step : firstCard) {
        step->SetActive(hasCardsToWin);
    }
    constexpr int PassesForFirstCard = 5;
    const auto& cards = GameConfig::GetConfig<WhereIsRemoteConfig>()->delight_card;
    const int passes = cards.empty() ? PassesForFirstCard : cards.front();
    engine::LocalizedLabel::Write(
        text2, [passes] { return engine::FormatLoaded(ILUtil::Translate("tobble_help3"), passes); });
    engine::LocalizedLabel::Write(excitationText, &CollectionSchedule::CardsToWin);
}

} // namespace vistoro
