#include "progression/chest/ChestRewardView.h"

#include "core/EngineExtensions.h"
#include "core/EventMgr.h"
#include "core/ViewAttribute.h"
#include "data/GameConfig.h"
#include "data/PlayerDataMgr.h"
#include "engine/types/Type.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "level/LevelEvents.h"
#include "level/LevelManager.h"
#include "progression/ChestConfig.h"
#include "progression/chest/ChestLook.h"
#include "services/Analytics.h"
#include "store/CoinClaim.h"
#include "widgets/AnimationCurvePreinstall.h"
#include "widgets/CoinBar.h"
#include "widgets/CurveUtil.h"

#include <algorithm>

namespace vistoro {

using engine::Ref;
using engine::Tween;
using engine::Vector3;

namespace {

// Seconds.
constexpr float StraightFlight = 0.616f, CurvedFlight = 1;
constexpr float Darkening = 0.5f;
constexpr double UntilLeave = 0.5; // after the last coin has landed

constexpr float Darkness = 0.7f;
// Canvas units, of the closed chest in `Widgets/RewardChest`. The open lid needs the room above it.
constexpr float BoxWidth = 408, BoxDepth = 42;

} // namespace

void ChestRewardView::Describe(engine::Type<ChestRewardView>& type)
{
    type.Base<ViewBase>();
    type.Field("mask", &ChestRewardView::mask);
    type.Field("chest", &ChestRewardView::chest);
    type.Field("coinBar", &ChestRewardView::coinBar);
    type.Field("claim", &ChestRewardView::claim);
}

void ChestRewardView::OnShow(const ViewDatas& datas)
{
    EventMgr::Instance().AddListener<LevelPopViewCloseEvent>({ this, &ChestRewardView::OnLevelClosed });
    reward = datas.Get<ChestReward>(0);
    const std::string grade = std::to_string(reward.grade);
    Analytics::SetCurrentScreen("reward_chest_" + grade, "RewardChest" + grade + "View");
    coinBar->SetCoinText(PlayerDataMgr::Instance().Coin());
    chest->Close(Look(reward.grade));
    StartRoutine(Present(datas.Get<Ref<engine::RectTransform>>(1)));
    EventMgr::Instance().Raise(ChestHandOverEvent(true));
}

void ChestRewardView::OnClose()
{
    EventMgr::Instance().Raise(ChestHandOverEvent(false));
}

engine::Task<> ChestRewardView::Present(Ref<engine::RectTransform> from)
{
    mask->SetAlpha(0);
    engine::FadeTo(mask, Darkness, Darkening);
    if (from) {
        const auto box = engine::RectTransform::Of(&chest->GetObject());
        const engine::Vector2 place = box->AnchoredPosition();
        const Vector3 goal = box->Position();
        const float scale = from->Size().x / BoxWidth;
        box->SetLocalScale(Vector3(1, 1, 1) * scale);
        box->SetPosition(from->Position());
        box->SetLocalPosition(box->LocalPosition() + Vector3(0, BoxDepth * scale));
        const Tween flight = FlyIn(*box, goal);
        co_await flight;
        box->SetAnchoredPosition(place); // the window may have changed its shape meanwhile
    }
    chest->Open(reward.coins);
    co_await engine::Seconds(RewardChest::OpeningSeconds);
    Offer();
}

/// The coins are paid even if nobody is there any more to see them.
void ChestRewardView::Offer()
{
    const auto claimed = [self = Ref<ChestRewardView>(this), paid = reward](int coins) {
        const int before = PlayerDataMgr::Instance().Coin();
        const bool isPaid = ChestSystem::Collect(paid, coins);
        if (self && isPaid) {
            self->ShowPaid(before, coins);
        } else if (self) {
            self->CloseSelf();
        }
    };
    const double untilPlain = GameConfig::GetConfig<ChestConfig>()->button_show_delay_ms / 1000.0;
    claim->Offer(reward.coins, "reward_chest", claimed, untilPlain, [grade = reward.grade](int multiplier) {
        Analytics::RewardChestClick(LevelManager::Instance()->CurrentPlace(), std::to_string(grade), multiplier);
    });
}

void ChestRewardView::ShowPaid(int before, int coins)
{
    const auto leave = [this] { EngineExtensions::StartDelayed(*this, UntilLeave, { this, &ViewBase::CloseSelf }); };
    chest->Empty(coins, coinBar, before, { this, leave });
}

void ChestView::Describe(engine::Type<ChestView>& type)
{
    type.Base<ChestRewardView>();
    type.Attribute(ViewAttribute("Views/ChestView", true));
}

ChestPicture::Look ChestView::Look(int grade) const
{
    return LookOfChest(grade);
}

Tween ChestView::FlyIn(engine::Transform& box, const Vector3& goal) const
{
    engine::MoveWorld(box, goal, StraightFlight);
    return engine::ScaleTo(box, 1, StraightFlight);
}

void ChestNoBgView::Describe(engine::Type<ChestNoBgView>& type)
{
    type.Base<ChestRewardView>();
    type.Attribute(ViewAttribute("Views/ChestNoBgView", true));
    type.Field("centerPoint", &ChestNoBgView::centerPoint);
}

ChestPicture::Look ChestNoBgView::Look(int grade) const
{
    return LookOfGrade(grade);
}

Tween ChestNoBgView::FlyIn(engine::Transform& box, const Vector3& goal) const
{
    const auto curves = AnimationCurvePreinstall::Instance();
    const auto way = CurveUtil::GetBezierPoints({ box.Position(), centerPoint->GetTransform().Position(), goal });
    engine::ScaleTo(box, 1, CurvedFlight).SetEase(curves->heartScaleAnimationCurve);
    return engine::MoveWorldPath(box, way, CurvedFlight, engine::PathKind::Straight)
        .SetEase(curves->chestMoveAnimationCurve);
}

} // namespace vistoro
