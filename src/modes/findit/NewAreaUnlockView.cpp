#include "modes/findit/NewAreaUnlockView.h"

#include "core/EngineExtensions.h"
#include "core/EventMgr.h"
#include "core/ILUtil.h"
#include "core/MusicManager.h"
#include "core/TextTools.h"
#include "core/ViewAttribute.h"
#include "data/PlayerDataMgr.h"
#include "engine/text/Label.h"
#include "engine/types/Type.h"
#include "engine/ui/Image.h"
#include "level/LevelEvents.h"
#include "level/LevelManager.h"
#include "services/Analytics.h"

namespace vistoro {

void NewAreaUnlockView::Describe(engine::Type<NewAreaUnlockView>& type)
{
    type.Base<ViewBase>();
    type.Attribute(ViewAttribute("Views/NewAreaUnlockView", true));
    type.Field("image", &NewAreaUnlockView::image);
    type.Field("areaTitleText", &NewAreaUnlockView::areaTitleText);
    type.Field("areaImageArray", &NewAreaUnlockView::areaImageArray);
    type.Operation("OnNextArea", &NewAreaUnlockView::OnNextArea);
    type.Operation("OnCloseButton", &NewAreaUnlockView::OnCloseButton);
}

void NewAreaUnlockView::OnShow(const ViewDatas& datas)
{
    data = datas.Get<NewAreaUnlockData>(0);
    MusicManager::Instance()->PlayEffectMusic(ESoundType::audio_unlock_area);
    EventMgr::Instance().AddListener<LevelPopViewCloseEvent>({ this, &NewAreaUnlockView::OnLevelClosed });
    if (data.picture) {
        image->SetSprite(data.picture);
    }
    areaTitleText->SetText(Replace(ILUtil::Translate("area_unlock_type1"), "#0#", std::to_string(data.area)));
    for (std::size_t i = 0; i < areaImageArray.size(); ++i) {
        EngineExtensions::UpdateActive(areaImageArray[i], static_cast<int>(i) == data.area - 1);
    }
    ReportShow();
}

/// The quarters of a new player's first map are told one by one.
void NewAreaUnlockView::ReportShow() const
{
    Analytics::NewZoneUnlockImp(data.mapId, data.area);
    if (PlayerDataMgr::Instance().playerData->GetMainLevel() == 0) {
        Analytics::FirstLevelClk(data.mapId, data.area);
    }
}

void NewAreaUnlockView::OnCloseButton()
{
    if (PlayAniamtion()) {
        return; // the back key, after the answer
    }
    Analytics::NewZoneUnlockClose(data.mapId, data.area);
    CloseSelf();
    data.unlockMapArea();
}

void NewAreaUnlockView::OnNextArea()
{
    CloseSelf();
    LevelManager::Instance()->ADOtherPause(); // no ad on the way
    data.moveCamera([] { LevelManager::Instance()->ADOtherContinue(); });
    Analytics::NewZoneUnlockClk(data.mapId, data.area);
}

} // namespace vistoro
