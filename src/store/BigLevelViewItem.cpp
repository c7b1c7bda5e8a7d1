#include "store/BigLevelViewItem.h"

#include "core/CoroutineTools.h"
#include "core/EventMgr.h"
#include "core/ViewMgr.h"
#include "data/GameConfig.h"
#include "engine/text/Label.h"
#include "engine/types/Type.h"
#include "engine/ui/RectTransform.h"
#include "level/LevelManager.h"
#include "store/GigBagManager.h"
#include "store/GigBagOffer.h"
#include "store/GigBagTipView.h"
#include "widgets/MoveEffect.h"

namespace vistoro {

void BigLevelViewItem::Describe(engine::Type<BigLevelViewItem>& type)
{
    type.Base<Component>();
    type.Field("moveEffect", &BigLevelViewItem::moveEffect);
    type.Field("timeText", &BigLevelViewItem::timeText);
    type.Operation("OnClick", &BigLevelViewItem::OnClick);
}

void BigLevelViewItem::OnCreate()
{
    // Also while it is hidden.
    EventMgr::Instance().AddListener<BigLevelViewItemShowEvent>({ this, &BigLevelViewItem::OnFirstBag });
}

void BigLevelViewItem::OnStart()
{
    Show();
}

void BigLevelViewItem::Show()
{
    const GameType mode = LevelManager::Instance()->currentGameType;
    const bool isShown = (mode == GameType::FindIt || mode == GameType::Match)
        && GameConfig::GetConfig<GigBagRemoteConfig>()->gift_level_item_enable && GigBagManager::Instance().IsShowBag();
    GetObject().SetActive(isShown);
    if (isShown) {
        moveEffect->AddTransform(engine::RectTransform::Of(&GetObject()), MoveEffect::LeftSort::BigLevelViewItem);
        EverySecond();
    }
}

void BigLevelViewItem::OnEnable()
{
    CoroutineTools::Instance()->AddPerSecondUpdateFunction({ this, &BigLevelViewItem::EverySecond });
}

void BigLevelViewItem::OnDisable()
{
    CoroutineTools::Instance()->RemovePerSecondUpdateFunction({ this, &BigLevelViewItem::EverySecond });
}

void BigLevelViewItem::EverySecond()
{
    if (GigBagManager::Instance().IsShowBag()) {
        timeText->SetText(GigBagOffer::TimeLeft());
    } else {
        EventMgr::Instance().Raise(MoveEffectRemoveTransform(engine::RectTransform::Of(&GetObject())));
        GetObject().SetActive(false);
    }
}

void BigLevelViewItem::OnClick()
{
    ViewMgr::Instance()->ShowView<GigBagTipView>({ .data = ViewDatas::Of(false) });
}

} // namespace vistoro
