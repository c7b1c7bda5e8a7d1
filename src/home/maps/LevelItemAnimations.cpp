// What a map's card does after its level was passed, and when its turn has come.
#include "core/EngineExtensions.h"
#include "core/EventMgr.h"
#include "core/MusicManager.h"
#include "data/GameConfig.h"
#include "data/ToNextMapConfig.h"
#include "engine/anim/Animator.h"
#include "engine/anim/Tween.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "home/HomeEvents.h"
#include "home/maps/LevelItem.h"

namespace vistoro {

void LevelItem::PlayAnimation1(engine::Action complete)
{
    PlayBadge("MatchOpens", false, 0.5f, std::move(complete));
}

void LevelItem::PlayAnimation2(engine::Action complete)
{
    PlayBadge("CoinOpens", true, 1, std::move(complete));
}

/// The others make room for it.
void LevelItem::PlayBadge(const char* state, bool hasCoin, float seconds, engine::Action complete)
{
    constexpr float MoveTime = 0.35f;
    const engine::Vector2 mainFrom = main->AnchoredPosition(), matchFrom = match->AnchoredPosition();
    ShowBadges(true, hasCoin);
    for (const auto& [badge, from] : { std::pair(main, mainFrom), std::pair(match, matchFrom) }) {
        const engine::Vector2 to = badge->AnchoredPosition();
        badge->SetAnchoredPosition(from);
        engine::MoveAnchored(badge, to, MoveTime);
    }
    animator->Play(state);
    EngineExtensions::StartDelayed(
        *this, 0.3, [] { MusicManager::Instance()->PlayEffectMusic(ESoundType::button_2_new); });
    EngineExtensions::StartDelayed(*this, seconds, std::move(complete));
}

void LevelItem::RestUnlockUI()
{
    _lock->SetActive(true);
    mainType->SetActive(false);
    itemFrameImage->SetEnabled(false);
}

void LevelItem::PlayUnLockAnimation(engine::Action complete)
{
    StartRoutine(UnLock(std::move(complete)));
}

engine::Task<> LevelItem::UnLock(engine::Action complete)
{
    Select();
    EventMgr::Instance().Raise(FreeRevealMapEvent()); // scrolls the list to this card, if it is out of sight
    if (mainLevel && GameConfig::GetConfig<ToNextMapConfig>()->is_show_animation_half_page != 0) {
        ShowPage(true); // after the effect that this is a part of
    }
    RestUnlockUI();
    lockAnimator1->Play("Open");
    EngineExtensions::StartDelayed(
        *this, 1.2, [] { MusicManager::Instance()->PlayEffectMusic(ESoundType::audio_unlock_area); });
    co_await engine::Seconds(0.8);
    _lock->SetActive(false);
    mainType->SetActive(true);
    itemFrameImage->SetEnabled(true);
    animator->Play("UnLocked");
    complete();
}

} // namespace vistoro
