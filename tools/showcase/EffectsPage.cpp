#include "showcase/EffectsPage.h"

#include "core/ViewMgr.h"
#include "engine/render/Texture.h"
#include "engine/scene/Template.h"
#include "engine/types/Type.h"
#include "engine/ui/RectTransform.h"
#include "widgets/BalloonEffect.h"
#include "widgets/CoinBar.h"
#include "widgets/FlyCoinAtLevelView.h"
#include "widgets/FlyingItemController.h"
#include "widgets/ItemGetEffectView.h"
#include "widgets/LevelErrorItem.h"
#include "widgets/ShowItemEffectManager.h"
#include "widgets/SuccessEffect.h"

namespace showcase {

using namespace engine;
using namespace vistoro;

namespace {

constexpr int Reward = 25, QuestReward = 12;

} // namespace

void EffectsPage::Describe(Type<EffectsPage>& type)
{
    type.Base<LevelScreen>();
    type.Field("coinBar", &EffectsPage::coinBar);
    type.Field("balloon", &EffectsPage::balloon);
    type.Field("compass", &EffectsPage::compass);
    type.Field("magnifier", &EffectsPage::magnifier);
    type.Field("success", &EffectsPage::success);
    type.Field("miss", &EffectsPage::miss);
    type.Field("burst", &EffectsPage::burst);
    type.Field("found", &EffectsPage::found);
    type.Operation("PayReward", &EffectsPage::PayReward);
    type.Operation("PayQuest", &EffectsPage::PayQuest);
    type.Operation("Find", &EffectsPage::Find);
    type.Operation("Miss", &EffectsPage::Miss);
    type.Operation("Ring", &EffectsPage::Ring);
    type.Operation("PopBalloon", &EffectsPage::PopBalloon);
    type.Operation("Swarm", &EffectsPage::Swarm);
    type.Operation("GetProps", &EffectsPage::GetProps);
}

void EffectsPage::OnStart()
{
    ViewMgr::Instance()->InitViewMgr(false);
    SetCurrent(this);
    BalloonEffect::SetTemplate(burst);
    coinBar->SetCoinText(coins);
}

Vector3 EffectsPage::Place(float x, float y) const
{
    return GetTransform().ToWorld({ x, y });
}

void EffectsPage::PayReward()
{
    coinBar->ShowAnimation(Place(0, 0), coins, Reward, {});
    coins += Reward;
}

void EffectsPage::PayQuest()
{
    StartRoutine(PayQuestAsync());
}

Task<> EffectsPage::PayQuestAsync()
{
    const Ref<FlyCoinAtLevelView> panel = co_await FlyCoinAtLevelView::GetFlyCoinAtLevelViewAsync();
    if (panel) {
        panel->ShowAnimation(Place(-400, 100), coins, QuestReward, {});
        coins += QuestReward;
    }
}

void EffectsPage::Find()
{
    const Ref<Object> effect = Instantiate(success, &GetObject());
    effect->GetComponent<SuccessEffect>()->ShowEffect(
        found, Place(250, -120).XY(), coinBar->GetTransform().Position().XY(), false);
}

void EffectsPage::Miss()
{
    Instantiate(miss, &GetObject())->GetComponent<LevelErrorItem>()->Show({ -150, 60 });
}

void EffectsPage::Ring()
{
    hasRing = !hasRing;
    hasRing ? ShowItemEffectManager::Instance().ShowItemCircle(balloon)
            : ShowItemEffectManager::Instance().HideItemCircle();
}

void EffectsPage::PopBalloon()
{
    BalloonEffect::ShowEffect(balloon->GetTransform().Position(), { 0.93f, 0.33f, 0.3f });
}

void EffectsPage::Swarm()
{
    GetObject().FindComponent<Talvo::VFX::FlyingItemController>()->StartFlying(
        10, coinBar->GetTransform().Position(), Ease::InOutSine);
}

void EffectsPage::GetProps()
{
    ViewMgr::Instance()->ShowView<ItemGetEffectView>({ .opened = [](const Ref<ItemGetEffectView>& view) {
        view->SetData({ { PropsType::Compass, 3 }, { PropsType::Magnifier, 3 }, { PropsType::Hourglasses, 3 } });
    } });
}

} // namespace showcase
