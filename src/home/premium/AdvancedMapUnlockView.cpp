#include "home/premium/AdvancedMapUnlockView.h"

#include "core/ViewAttribute.h"
#include "core/ViewMgr.h"
#include "engine/text/Label.h"
#include "engine/text/LocalizedLabel.h"
#include "engine/types/Type.h"
#include "engine/ui/RawImage.h"
#include "home/maps/MapName.h"
#include "home/maps/MapPicture.h"
#include "home/settings/SettingView.h"
#include "modes/MainLevel.h"
#include "modes/MapEntrances.h"
#include "modes/OpenLevel.h"

namespace vistoro {

void AdvancedMapUnlockView::Describe(engine::Type<AdvancedMapUnlockView>& type)
{
    type.Base<ViewBase>();
    type.Attribute(ViewAttribute("Views/AdvancedMap/AdvancedMapUnlockView"));
    type.Field("titleText", &AdvancedMapUnlockView::titleText);
    type.Field("playText", &AdvancedMapUnlockView::playText);
    type.Field("mainImage", &AdvancedMapUnlockView::mainImage);
    type.Field("effect", &AdvancedMapUnlockView::effect);
    type.Operation("OnPlay", &AdvancedMapUnlockView::OnPlay);
}

void AdvancedMapUnlockView::SetData(const std::string& mapId, const std::shared_ptr<MainLevel>& level, bool leadsIn)
{
    mainLevel = level;
    isPlay = leadsIn;
    effect->SetActive(true);
    ShowMapName(titleText, mapId);
    playText->SetKey(isPlay ? "play" : "ok");
    ShowMapPicture(mainImage, level->finditMapAsset);
}

void AdvancedMapUnlockView::OnClose()
{
    effect->SetActive(false);
}

void AdvancedMapUnlockView::OnPlay()
{
    if (!isPlay) {
        CloseSelf();
        return;
    }
    OpenLevel(FinditEntrance(*mainLevel), { .opening = { this, [this] {
                                                            ViewMgr::Instance()->TryCloseView<SettingView>();
                                                            CloseSelf();
                                                        } } });
}

} // namespace vistoro
