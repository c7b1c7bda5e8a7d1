#include "props/PropBase.h"

#include "content/GameAssetMgr.h"
#include "core/CoreEvents.h"
#include "core/EventMgr.h"
#include "data/PlayerDataMgr.h"
#include "engine/text/Label.h"
#include "engine/types/Type.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"

namespace vistoro {

void PropBase::Describe(engine::Type<PropBase>& type)
{
    type.Base<engine::Component>();
    type.Field("propIcon", &PropBase::propIcon);
    type.Field("addIcon", &PropBase::addIcon);
    type.Field("countIcon", &PropBase::countIcon);
    type.Field("count", &PropBase::count);
    type.Field("propBtn", &PropBase::propBtn);
}

void PropBase::InitPropPanel()
{
    EventMgr::Instance().AddListener<ExchangePropsEvent>({ this, &PropBase::OnExchange });
    EventMgr::Instance().AddListener<EventPropNumChange>({ this, &PropBase::OnNumChange });
    EventMgr::Instance().AddListener<EventIAPSuccess>({ this, &PropBase::OnPurchase });
    EventMgr::Instance().AddListener<OnRestoreSuccess>({ this, &PropBase::OnRestored });
    RefreshPropPanel();
    GameAssetMgr::GetPropsSprite(
        EPropsType(), { this, [this](const engine::Ref<engine::Sprite>& sprite) { propIcon->SetSprite(sprite); } });
}

void PropBase::OnNumChange(const EventPropNumChange& event)
{
    if (event.propsType == EPropsType()) {
        RefreshPropPanel();
    }
}

int PropBase::Count() const
{
    return PlayerDataMgr::Instance().GetItemCount(EPropsType());
}

bool PropBase::CheckPropCount() const
{
    return Count() <= 0;
}

void PropBase::RefreshPropPanel()
{
    addIcon->SetActive(CheckPropCount());
    countIcon->SetActive(!CheckPropCount());
    count->SetText(std::to_string(Count()));
}

void PropBase::SetDisablePropButton(bool isInteractable)
{
    propBtn->SetInteractable(isInteractable);
}

} // namespace vistoro
