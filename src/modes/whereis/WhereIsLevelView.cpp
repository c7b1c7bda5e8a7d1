#include "modes/whereis/WhereIsLevelView.h"

#include "core/EventMgr.h"
#include "core/ILUtil.h"
#include "core/MusicManager.h"
#include "core/ViewAttribute.h"
#include "core/ViewMgr.h"
#include "engine/types/Type.h"
#include "engine/ui/RectTransform.h"
#include "hud/LevelEndBackView.h"
#include "level/LevelEvents.h"
#include "level/LevelManager.h"
#include "modes/whereis/AreaProgress.h"
#include "modes/whereis/ItemComplete.h"
#include "modes/whereis/WhereIsGameExitView.h"
#include "modes/whereis/WhereIsLevelAndUI.h"
#include "modes/whereis/WhereIsSucceedView.h"

namespace vistoro {

void WhereIsLevelView::Describe(engine::Type<WhereIsLevelView>& type)
{
    type.Base<PictureLevelView>();
    type.Attribute(ViewAttribute("Views/WhereIsView"));
    type.Field("areaProgress", &WhereIsLevelView::areaProgress);
    type.Field("_itemComplete", &WhereIsLevelView::_itemComplete);
}

MapLevelWhereIs& WhereIsLevelView::Level() const
{
    return *dynamic_cast<WhereIsLevelAndUI&>(*Shell()).MapLevel();
}

void WhereIsLevelView::OnShow(const ViewDatas& datas)
{
    PictureLevelView::OnShow(datas);
    EventMgr::Instance().AddListener<WhereIsPassEvent>({ this, &WhereIsLevelView::OnPass });
    EventMgr::Instance().Raise(PropBarShowPropTypeEvent(PropType::MagnifiersProp, false));
    areaCount = 0;
    areaProgress->Show(Level().AreaCount());
    LevelManager::Instance()->TryStartPropertyHintTime();
}

bool WhereIsLevelView::IsOver() const
{
    return Level().IsPassed();
}

std::string WhereIsLevelView::Title() const
{
    return ILUtil::Translate("tobble_title");
}

void WhereIsLevelView::InstanceItems()
{
    ShowBar({ Level().FindPeopleName() });
    ShowMissing();
}

void WhereIsLevelView::RefreshDataAtNext()
{
    const int passed = areaCount++;
    const Entry entry = Bar()->GetTreasureItemsUI(Level().FindPeopleName()); // none while the banner has never risen
    _itemComplete->ShowCompleteAnmi(Level().GetThumbnailSprite({}),
        (entry ? entry->Root() : CollectedTransform())->Position(), areaProgress->PlaceOf(passed),
        { this, [this, passed] { areaProgress->SetPass(passed); } });
    ShowMissing();
}

void WhereIsLevelView::ShowMissing()
{
    for (const Entry& entry : Bar()->GetItemList()) {
        entry->SetLook({ Level().ResidueTreasureCount() });
    }
}

void WhereIsLevelView::SetCompletemapText()
{
    ShowProgress(Level().TreasureFindCount(), Level().AreaCount());
}

void WhereIsLevelView::RefreshItems(const std::string& name, const engine::Vector2& place, engine::Action success, bool)
{
    const Entry entry = Bar()->GetTreasureItemsUI(name);
    if (!entry) {
        success();
        return;
    }
    FlyToEntry(entry, place, { this, [this, entry, success = std::move(success)] {
                                  MusicManager::Instance()->PlayEffectMusic(ESoundType::TreasureCollect);
                                  ShowMissing();
                                  entry->DoScaleAnimation();
                                  success();
                              } });
}

void WhereIsLevelView::OnPass(const WhereIsPassEvent&)
{
    areaProgress->SetPass(areaCount);
    const auto show = [person = Level().Waving()] {
        ViewMgr::Instance()->ShowView<WhereIsSucceedView>({ .data = ViewDatas::Of(person) });
    };
    LevelEndBackView::Cover(show);
}

const engine::TypeInfo& WhereIsLevelView::PauseView() const
{
    return engine::TypeOf<WhereIsGameExitView>();
}

} // namespace vistoro
