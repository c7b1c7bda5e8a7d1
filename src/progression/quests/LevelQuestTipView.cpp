#include "progression/quests/LevelQuestTipView.h"

#include "core/EngineExtensions.h"
#include "core/ILUtil.h"
#include "core/TextTools.h"
#include "core/ViewAttribute.h"
#include "data/GameConfig.h"
#include "engine/anim/Tween.h"
#include "engine/text/Label.h"
#include "engine/text/LocalizedLabel.h"
#include "engine/types/Type.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "level/LevelManager.h"
#include "progression/LevelQuestConfig.h"
#include "progression/quests/LevelQuestUI.h"
#include "services/Analytics.h"
#include "widgets/AnimationCurvePreinstall.h"
#include "widgets/CurveUtil.h"
#include "widgets/LevelScreen.h"

namespace vistoro {

using engine::Ref;

namespace {

constexpr float FadeSeconds = 0.3f, FlightSeconds = 0.6f;

} // namespace

void LevelQuestTipView::Describe(engine::Type<LevelQuestTipView>& type)
{
    type.Base<ViewBase>();
    type.Attribute(ViewAttribute("Views/LevelQuestView/LevelQuestTipView"));
    type.Field("findItemImage", &LevelQuestTipView::findItemImage);
    type.Field("contentText", &LevelQuestTipView::contentText);
    type.Field("surroundings", &LevelQuestTipView::surroundings);
    type.Field("pathCenter", &LevelQuestTipView::pathCenter);
    type.Operation("OnCloseButton", &LevelQuestTipView::OnCloseButton);
}

void LevelQuestTipView::OnShow(const ViewDatas& datas)
{
    ViewBase::OnShow(datas);
    const Ref<LevelScreen> level = LevelScreen::Current();
    levelQuestUI = level ? level->GetObject().FindComponent<LevelQuestUI>() : nullptr;
    if (!levelQuestUI || !levelQuestUI->Logic().QuestData()) {
        return; // the template tells what the quest is about
    }
    const LevelQuestUILogic& quest = levelQuestUI->Logic();
    findItemImage->SetSprite(quest.QuestData()->thumbnail);
    const int seconds = GameConfig::GetConfig<LevelQuestConfig>()->GetQuestLevelData(quest.QuestLevel()).quest_time;
    engine::LocalizedLabel::Write(
        contentText, [seconds] { return Replace(ILUtil::Translate("quest_prompt2"), "#0#", std::to_string(seconds)); });
    levelQuestUI->TargetImage()->SetEnabled(false); // this window shows it, until it flies back
}

void LevelQuestTipView::OnCloseButton()
{
    if (std::exchange(isLeaving, true)) {
        return;
    }
    if (!levelQuestUI) {
        CloseSelf();
        return;
    }
    Analytics::TimeQuestImp(LevelManager::Instance()->currentGameType, levelQuestUI->Logic().QuestLevel() + 1);
    engine::FadeTo(surroundings, 0, FadeSeconds);
    FlyToWidget();
    EngineExtensions::StartDelayed(*this, double { FlightSeconds }, { this, &LevelQuestTipView::CloseSelf });
}

void LevelQuestTipView::FlyToWidget() const
{
    const engine::RectTransform& place = levelQuestUI->TargetImage()->GetRectTransform();
    const Ref<engine::Object> picture(&findItemImage->GetObject());
    const CurveUtil::Points way = CurveUtil::GetBezierPoints(
        { picture->GetTransform().Position(), pathCenter->GetTransform().Position(), place.Position() });
    engine::MoveWorldPath(picture, way, FlightSeconds, engine::PathKind::Straight)
        .SetEase(AnimationCurvePreinstall::Instance()->getLevelQuestMoveAnimationCurve);
    engine::ResizeTo(picture, place.Size(), FlightSeconds);
}

void LevelQuestTipView::OnClose()
{
    if (levelQuestUI) {
        levelQuestUI->TargetImage()->SetEnabled(true);
    }
}

} // namespace vistoro
