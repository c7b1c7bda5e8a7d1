#include "home/notices/ForeshowtMapView.h"

#include "core/CoroutineTools.h"
#include "core/ILUtil.h"
#include "core/TipView.h"
#include "core/ViewAttribute.h"
#include "data/LevelData.h"
#include "data/SROptions.h"
#include "engine/input/Keys.h"
#include "engine/text/Label.h"
#include "engine/text/LocalizedLabel.h"
#include "engine/types/Type.h"
#include "engine/ui/Button.h"
#include "engine/ui/RawImage.h"
#include "home/maps/MapName.h"
#include "home/maps/MapPicture.h"
#include "home/notices/NoticeManager.h"
#include "modes/MainLevel.h"
#include "services/Analytics.h"

namespace vistoro {

void ForeshowtMapView::Describe(engine::Type<ForeshowtMapView>& type)
{
    type.Base<ViewBase>();
    type.Attribute(ViewAttribute("Views/ForeshowtMapView"));
    type.Field("titleText", &ForeshowtMapView::titleText);
    type.Field("timeText", &ForeshowtMapView::timeText);
    type.Field("mainImage", &ForeshowtMapView::mainImage);
    type.Field("notificationButton", &ForeshowtMapView::notificationButton);
    type.Field("notificationButtonText", &ForeshowtMapView::notificationButtonText);
    type.Operation("OnNotify", &ForeshowtMapView::OnNotify);
}

void ForeshowtMapView::OnShow(const ViewDatas&)
{
    Analytics::NewMapPreviewImp();
}

void ForeshowtMapView::SetData(const std::shared_ptr<MainLevel>& level)
{
    mainLevel = level;
    ShowMapName(titleText, level->mapID);
    ShowMapPicture(mainImage, level->finditMapAsset);
    RefreshTime();
    RefreshButton();
    CoroutineTools::Instance()->AddPerSecondUpdateFunction({ this, &ForeshowtMapView::RefreshTime });
}

/// Developers need not wait to see how it closes.
void ForeshowtMapView::OnUpdate()
{
    if (SROptions::IsOpenCheat() && engine::Keys::WentDown(engine::Key::A)) {
        CloseSelf();
    }
}

void ForeshowtMapView::OnClose()
{
    CoroutineTools::Instance()->RemovePerSecondUpdateFunction({ this, &ForeshowtMapView::RefreshTime });
}

void ForeshowtMapView::RefreshTime()
{
    if (const LevelData* level = mainLevel->GetLevelData()) {
        timeText->SetText(level->GetTimeString());
    }
}

void ForeshowtMapView::RefreshButton()
{
    const bool isAdded = NoticeManager::Instance().IsAddNoticeMap(mainLevel->mapID);
    notificationButton->SetInteractable(!isAdded);
    notificationButtonText->SetKey(isAdded ? "map_notice5" : "map_notice4");
    notificationButtonText->GetComponent<engine::Label>()->SetStyle(isAdded ? "buttonQuiet" : "buttonPrimary");
}

void ForeshowtMapView::OnNotify()
{
    Analytics::NewMapPreviewClk();
    NoticeManager::Instance().AddNoticeMap(mainLevel->mapID);
    TipUtil::ShowTip(ILUtil::Translate("map_notice3"));
    RefreshButton();
}

} // namespace vistoro
