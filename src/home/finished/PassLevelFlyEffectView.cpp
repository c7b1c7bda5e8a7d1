#include "home/finished/PassLevelFlyEffectView.h"

#include "core/EngineExtensions.h"
#include "core/EventMgr.h"
#include "core/MusicManager.h"
#include "core/ViewAttribute.h"
#include "core/ViewMgr.h"
#include "data/AllConfigManager.h"
#include "data/CoinRemoteConfig.h"
#include "data/GameConfig.h"
#include "data/GameGlobalData.h"
#include "data/PlayerDataMgr.h"
#include "engine/anim/Animator.h"
#include "engine/text/Label.h"
#include "engine/types/Type.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "home/BackgroundView.h"
#include "home/HomeEvents.h"
#include "home/maps/LevelItem.h"
#include "level/LevelManager.h"
#include "widgets/CurveUtil.h"
#include "widgets/DiffusionEffect.h"
#include "widgets/VibrationController.h"

namespace vistoro {

using engine::RectTransform;
using engine::Ref;

namespace {

// Seconds.
constexpr double IntroTime = 0.4, UntilFlight = 0.15;
constexpr float FlightTime = 0.6f, BumpTime = 0.15f;
constexpr double BadgeTime = 0.5, CoinTime = 1; // of the card's own animations
constexpr double UnlockTime = 1.6;
constexpr double LookTime = 0.6; // at a pass that opens nothing

void ShowCount(const Ref<RectTransform>& badge, int count)
{
    badge->GetObject().FindComponent<engine::Label>(true)->SetText(std::to_string(count));
}

/// None when the card isn't in sight or the map may not be played yet.
Ref<LevelItem> NextCard(const PassLevelFlyEffectViewData& data, const BackgroundView& home)
{
    const GameGlobalData& lists = GameGlobalData::Instance();
    const int place = lists.GetViewIndex(data.eMain, data.mapId);
    const std::string next = place < 0 ? std::string() : lists.GetViewMapID(data.eMain, place + 1);
    const auto maps = AllConfigManager::NormalAndPremiumConfige();
    const LevelData* level = next.empty() || !maps ? nullptr : maps->GetLevelData(next);
    return level != nullptr && level->IsUnLock() ? home.GetLevelItem(next) : nullptr;
}

} // namespace

PassLevelFlyEffectViewData PassLevelFlyEffectViewData::Of(
    const std::string& mapId, EMainType eMain, ELevelType levelType)
{
    const PlayerData& player = *PlayerDataMgr::Instance().playerData;
    return { mapId, player.GetMapPassCount(ELevelType::Find_It, mapId),
        player.GetMapPassCount(ELevelType::Match, mapId), levelType == ELevelType::Find_It, eMain };
}

bool PassLevelFlyEffectViewData::IsGetCoinChance() const
{
    const PlayerData& player = *PlayerDataMgr::Instance().playerData;
    const auto config = GameConfig::GetConfig<CoinRemoteConfig>();
    const auto isOpen = [&](int findit, int match) {
        return player.GetMainAvailableCount(mapId, findit) >= config->findit_pass_count
            && player.GetMatchAvailableCount(mapId, match) >= config->match_pass_count;
    };
    return isOpen(passMainCount, passMatchCount) && !isOpen(PassMainCountBefore(), PassMatchCountBefore());
}

void PassLevelFlyEffectView::Describe(engine::Type<PassLevelFlyEffectView>& type)
{
    type.Base<ViewBase>();
    type.Attribute(ViewAttribute("Views/Match/PassLevelFlyEffectView"));
    type.Field("finditSprite", &PassLevelFlyEffectView::finditSprite);
    type.Field("matchSprite", &PassLevelFlyEffectView::matchSprite);
    type.Field("moveObject", &PassLevelFlyEffectView::moveObject);
    type.Field("moveImage", &PassLevelFlyEffectView::moveImage);
    type.Field("animator", &PassLevelFlyEffectView::animator);
    type.Field("flyEffect", &PassLevelFlyEffectView::flyEffect);
    type.Field("effect2", &PassLevelFlyEffectView::effect2);
    type.Field("animationCurve", &PassLevelFlyEffectView::animationCurve);
}

// Before the view opens.

void PassLevelFlyEffectView::Queue(const PassLevelFlyEffectViewData& data)
{
    LevelManager::Instance()->AddPopupViewInQueueTask(LevelPopSort::PassLevelFlyEffectView,
        LevelPopupView(engine::TypeOf<PassLevelFlyEffectView>(), ViewDatas::Of(data)), QueueTaskScenesType::MainEffect);
}

void PassLevelFlyEffectView::ScrollToCard(const PassLevelFlyEffectViewData& data)
{
    if (data.eMain == EMainType::Advanced) {
        EventMgr::Instance().Raise(AdvancedJumpToMapIDEvent(data.mapId));
    } else if (data.IsNextUnlock()) {
        EventMgr::Instance().Raise(FreeJumpToMapEvent());
    }
}

PassLevelFlyEffectView::Cards PassLevelFlyEffectView::ResetUI(const PassLevelFlyEffectViewData& data)
{
    const Ref<BackgroundView> home = ViewMgr::Instance()->GetView<BackgroundView>();
    if (!home) {
        return {};
    }
    Cards cards { home->GetLevelItem(data.mapId), NextCard(data, *home) };
    if (cards.passed) {
        LevelItem& card = *cards.passed;
        cards.hasMatch = card.HasMatch();
        ShowCount(card.Main(), data.PassMainCountBefore());
        ShowCount(card.Match(), data.PassMatchCountBefore());
        if (data.IsNextUnlock()) {
            card.ShowBadges(false, false);
        } else if (data.IsGetCoinChance()) {
            card.ShowBadges(true, false);
        }
    }
    if (data.eMain == EMainType::Free && data.IsNextUnlock() && cards.next) {
        cards.next->RestUnlockUI();
    }
    return cards;
}

// The effect.

void PassLevelFlyEffectView::OnShow(const ViewDatas& datas)
{
    data = datas.Get<PassLevelFlyEffectViewData>(0);
    moveImage->SetSprite(data.isPassMain ? finditSprite : matchSprite);
    StartRoutine(Play());
}

/// Must end even if the cards disappear: until then nothing can be touched.
engine::Task<> PassLevelFlyEffectView::Play()
{
    co_await engine::Frames(1); // the list has scrolled by then
    const Cards cards = ResetUI(data);
    if (cards.passed) {
        co_await engine::Seconds(IntroTime);
        if (cards.passed) {
            auto flight = Fly((data.isPassMain ? cards.passed->Main() : cards.passed->Match())->Position());
            co_await flight;
        }
        if (cards.passed) {
            const double seconds = ShowPass(cards);
            co_await engine::Seconds(seconds);
        }
        if (cards.next && data.eMain == EMainType::Free && data.IsNextUnlock()) {
            cards.next->PlayUnLockAnimation({ this, [this] { SetViewClickable(false); } }); // a quick player goes on
            co_await engine::Seconds(UnlockTime);
        }
    }
    CloseSelf();
}

engine::Task<> PassLevelFlyEffectView::Fly(engine::Vector3 goal)
{
    engine::Destroy(animator);
    EngineExtensions::UpdateActive(flyEffect, true);
    const auto way = CurveUtil::GetBezierPoints(moveObject->GetTransform().Position(), goal);
    co_await engine::Seconds(UntilFlight);
    const engine::Tween flight =
        engine::MoveWorldPath(moveObject, way, FlightTime, engine::PathKind::Straight).SetEase(animationCurve);
    co_await flight;

    EngineExtensions::UpdateActive(moveObject, false);
    effect2->GetTransform().SetPosition(goal);
    EngineExtensions::UpdateActive(effect2, true);
    VibrationController::Vibration();
    MusicManager::Instance()->PlayEffectMusic(ESoundType::button_1_new);
}

/// The badge counts the pass, and the card shows what that has opened. Returns the seconds it takes.
double PassLevelFlyEffectView::ShowPass(const Cards& cards) const
{
    LevelItem& card = *cards.passed;
    const Ref<RectTransform> badge = data.isPassMain ? card.Main() : card.Match();
    ShowCount(badge, data.isPassMain ? data.passMainCount : data.passMatchCount);
    engine::ScaleTo(badge, 0.9f, BumpTime).SetLoops(2, engine::Loop::BackAndForth);
    if (data.IsGetCoinChance()) {
        card.DiffusionEffect()->ShowCoinButtonAnimation();
        card.PlayAnimation2({});
        return CoinTime;
    }
    if (data.IsNextUnlock() && cards.hasMatch) {
        card.PlayAnimation1({});
        return BadgeTime;
    }
    return LookTime;
}

} // namespace vistoro
