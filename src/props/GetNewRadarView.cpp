#include "props/GetNewRadarView.h"

#include "core/ILUtil.h"
#include "core/TextTools.h"
#include "core/ViewAttribute.h"
#include "core/ViewMgr.h"
#include "data/GameConfig.h"
#include "data/NewRadarConfig.h"
#include "data/PlayerDataMgr.h"
#include "engine/text/Label.h"
#include "engine/types/Format.h"
#include "engine/types/Type.h"
#include "props/NewRadarHelpView.h"
#include "props/NewRadarManager.h"
#include "props/NewRadarTip.h"
#include "props/RadarImageFlyEffect.h"

namespace vistoro {

void GetNewRadarView::Describe(engine::Type<GetNewRadarView>& type)
{
    type.Base<ViewBase>();
    type.Attribute(ViewAttribute("Views/NewRadar/GetNewRadarView"));
    type.Field("text", &GetNewRadarView::text);
    type.Field("useText", &GetNewRadarView::useText);
    type.Field("batterCountText", &GetNewRadarView::batterCountText);
    type.Field("battery", &GetNewRadarView::battery);
    type.Field("closeButton", &GetNewRadarView::closeButton);
    type.Field("hand", &GetNewRadarView::hand);
    type.Operation("OnUseButtonClick", &GetNewRadarView::OnUseButtonClick);
    type.Operation("OnHelpButtonClick", &GetNewRadarView::OnHelpButtonClick);
}

void GetNewRadarView::OnShow(const ViewDatas& datas)
{
    mode = datas.Get<Mode>(0);
    if (mode == Mode::Guide) {
        PlayerDataMgr::Instance().AddBattery_NotAnalytics(GameConfig::GetConfig<NewRadarConfig>()->free_battery_count);
    }
    const NewRadarManager& radar = *NewRadarManager::Current();
    const bool isClaim = mode == Mode::Claim;
    battery->SetActive(!isClaim);
    closeButton->SetActive(mode == Mode::Battery);
    hand->SetActive(mode == Mode::Guide);
    text->SetText(isClaim
            ? Replace(ILUtil::Translate("radar_new1"), "#0#", Emphasis(radar.GetThisLevelToNextLevelNeedFindCount()))
            : NewRadarTip::FindsText("radar2.1_activation_1"));
    useText->SetText(ILUtil::Translate(isClaim ? "reward.claim"
            : radar.IsActivate()               ? "radar_levelup1"
                                               : "guide_tips7"));
}

void GetNewRadarView::OnUpdate()
{
    batterCountText->SetText(engine::Format("{}/1", PlayerDataMgr::Instance().BatteryCount()));
}

void GetNewRadarView::OnUseButtonClick()
{
    if (mode != Mode::Claim && !NewRadarManager::Current()->UseBattery()) {
        return;
    }
    ViewMgr::Instance()->ShowView<RadarImageFlyEffect>();
    CloseSelf();
}

void GetNewRadarView::OnHelpButtonClick()
{
    ViewMgr::Instance()->ShowView<NewRadarHelpView>();
}

void GetNewRadarView::Back()
{
    if (mode == Mode::Claim) {
        OnUseButtonClick();
    } else if (mode == Mode::Battery) {
        CloseSelf();
    }
}

} // namespace vistoro
