#include "home/favorites/FavoritesBtn.h"

#include "core/CoreEvents.h"
#include "core/CoroutineTools.h"
#include "core/EngineExtensions.h"
#include "core/EventMgr.h"
#include "core/MusicManager.h"
#include "core/ViewMgr.h"
#include "data/FirstMap.h"
#include "engine/anim/Tween.h"
#include "engine/scene/Template.h"
#include "engine/types/Type.h"
#include "engine/ui/Canvas.h"
#include "home/HomeEvents.h"
#include "home/favorites/FavoritesEvents.h"
#include "home/favorites/FavoritesFolderMainUIView.h"

namespace vistoro {

using engine::Object;
using engine::Ref;

namespace {

constexpr int RaisedOrder = 700; // above popups
constexpr float PressedScale = 0.85f;
constexpr float BumpTime = 0.25f; // seconds, each way
constexpr double SparksTime = 1; // seconds

} // namespace

void FavoritesBtn::Describe(engine::Type<FavoritesBtn>& type)
{
    type.Base<Component>();
    type.Field("fx", &FavoritesBtn::fx);
    type.Field("fx_father", &FavoritesBtn::fx_father);
    type.Operation("OpenFolder", &FavoritesBtn::OpenFolder);
}

void FavoritesBtn::OnCreate()
{
    EventMgr& events = EventMgr::Instance();
    events.AddListener<OnMainUIOnShowEvent>({ this, &FavoritesBtn::OnHomeShown });
    events.AddListener<OnRestoreSuccess>({ this, &FavoritesBtn::OnRestored });
    events.AddListener<FavoritesBtnSrotingOrderToTopEvent>({ this, &FavoritesBtn::OnToTop });
    events.AddListener<FavoritesBtnSrotingOrderToNormalEvent>({ this, &FavoritesBtn::OnToNormal });
    events.AddListener<GetFavoritesBtnPosEvent>({ this, &FavoritesBtn::OnGetPos });
    events.AddListener<FavoritesBtnScaleAnimationEvent>({ this, &FavoritesBtn::OnLanded });
}

void FavoritesBtn::RefreshActiveState()
{
    m_isCanShow = m_isCanShow || FirstMap::IsPassed();
    GetObject().SetActive(m_isCanShow);
}

void FavoritesBtn::OpenFolder()
{
    ViewMgr::Instance()->ShowView<FavoritesFolderMainUIView>();
}

void FavoritesBtn::OnToTop(const FavoritesBtnSrotingOrderToTopEvent&)
{
    const auto canvas = EngineExtensions::GetOrAddComponent<engine::Canvas>(&GetObject());
    canvas->SetSortingOrder(RaisedOrder);
    canvas->SetTakesTouches(false); // the album waits until the picture has landed
}

void FavoritesBtn::OnToNormal(const FavoritesBtnSrotingOrderToNormalEvent&)
{
    if (const Ref<engine::Canvas> canvas = GetComponent<engine::Canvas>()) {
        engine::Destroy(canvas);
    }
}

void FavoritesBtn::OnGetPos(const GetFavoritesBtnPosEvent& event)
{
    event.getAction(GetTransform().Position());
}

void FavoritesBtn::OnLanded(const FavoritesBtnScaleAnimationEvent&)
{
    if (!GetObject().IsActiveInTree()) {
        return; // another tab is in front: nobody would see it
    }
    const Ref<Object> sparks = engine::Instantiate(fx, fx_father);
    sparks->GetTransform().SetPosition(GetTransform().Position());
    // Not a routine of this button: those end when another tab hides it.
    EngineExtensions::StartDelayed(*CoroutineTools::Instance(), SparksTime, [sparks] { engine::Destroy(sparks); });

    engine::KillTweens(GetTransform());
    GetTransform().SetLocalScale({ 1, 1, 1 });
    engine::ScaleTo(GetTransform(), PressedScale, BumpTime).SetLoops(2, engine::Loop::BackAndForth);
    MusicManager::Instance()->PlayEffectMusic(ESoundType::button_2_new);
}

} // namespace vistoro
