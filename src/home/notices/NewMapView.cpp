#include "home/notices/NewMapView.h"

#include "core/BgTextLayout.h"
#include "core/ILUtil.h"
#include "core/TipView.h"
#include "core/ViewAttribute.h"
#include "data/GameGlobalData.h"
#include "data/LevelData.h"
#include "engine/text/Label.h"
#include "engine/types/Type.h"
#include "engine/ui/RawImage.h"
#include "home/BackgroundView.h"
#include "home/maps/MapName.h"
#include "home/maps/MapPicture.h"
#include "modes/MainLevel.h"
#include "modes/MapEntrances.h"
#include "modes/OpenLevel.h"

namespace vistoro {

void NewMapView::Describe(engine::Type<NewMapView>& type)
{
    type.Base<ViewBase>();
    type.Attribute(ViewAttribute("Views/NewMapView"));
    type.Field("titleText", &NewMapView::titleText);
    type.Field("mainImage", &NewMapView::mainImage);
    type.Field("bgTextLayout", &NewMapView::bgTextLayout);
    type.Operation("OnPlay", &NewMapView::OnPlay);
}

void NewMapView::OnShow(const ViewDatas& datas)
{
    mainLevel = MainLevel::GetMainLevel(datas.Get<std::string>(0), EMainType::Free);
    const LevelData* level = mainLevel ? mainLevel->GetLevelData() : nullptr;
    if (level == nullptr) {
        CloseSelf(); // it has left the lists
        return;
    }
    ShowMapName(titleText, level->map_id);
    bgTextLayout->Refresh();
    ShowMapPicture(mainImage, mainLevel->finditMapAsset);
}

void NewMapView::OnPlay()
{
    if (!GameGlobalData::MainFreeMapIsUnlocked(mainLevel->mapID)) {
        TipUtil::ShowTip(ILUtil::Translate("main_tip"));
        return;
    }
    const auto leave = [this] {
        BackgroundView::ReturnTo(mainLevel->mapID);
        CloseSelf();
    };
    OpenLevel(FinditEntrance(*mainLevel), { .opening = { this, leave } });
}

} // namespace vistoro
