#include "home/maps/ScrollerTopBottomButton.h"

#include "data/AllConfigManager.h"
#include "data/MainMapListViewManager.h"
#include "data/PlayerDataMgr.h"
#include "engine/anim/Tween.h"
#include "engine/app/Clock.h"
#include "engine/types/Type.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/RecyclingList.h"

#include <algorithm>

namespace vistoro {

namespace {

constexpr float JumpTime = 0.5f, FadeTime = 0.3f; // seconds
constexpr float RowHeight = 683; // by which the current map's place is reckoned; a shelf with some air
constexpr float MapsToTheEnd = 3; // this close to the current map a jump leads on to the list's end

} // namespace

void ScrollRectEvent::Describe(engine::Type<ScrollRectEvent>& type)
{
    type.Base<Component>();
}

void ScrollerTopBottomButton::Describe(engine::Type<ScrollerTopBottomButton>& type)
{
    type.Base<Component>();
    type.Field("m_btnTopBtn", &ScrollerTopBottomButton::m_btnTopBtn);
    type.Field("m_btnBottomBtn", &ScrollerTopBottomButton::m_btnBottomBtn);
    type.Field("m_hideTopBottomTimeCD", &ScrollerTopBottomButton::m_hideTopBottomTimeCD);
}

void ScrollerTopBottomButton::Init(const engine::Ref<engine::RecyclingList>& mapList, EMainType eMainType)
{
    list = mapList;
    _eMainType = eMainType;
    const auto drags = list->GetComponent<ScrollRectEvent>();
    drags->OnBeginDragAction = { this, &ScrollerTopBottomButton::OnBeginDrag };
    drags->OnEndDragAction = { this, &ScrollerTopBottomButton::OnEndDrag };
    m_btnTopBtn->onClick.Add({ this, &ScrollerTopBottomButton::OnTopBtn });
    m_btnBottomBtn->onClick.Add({ this, &ScrollerTopBottomButton::OnBottomBtn });
    m_btnTopBtn->GetObject().SetActive(false);
    m_btnBottomBtn->GetObject().SetActive(false);
}

// They come and go.

void ScrollerTopBottomButton::OnBeginDrag(const engine::PointerEvent&)
{
    m_freezeHideTopBottomTime = true;
    m_hideTopBottomTime = 0;
    if (list->LongestScrollDistance() > RowHeight / 2) { // else they lead nowhere
        Show(m_btnTopBtn);
        Show(m_btnBottomBtn);
    }
}

void ScrollerTopBottomButton::OnEndDrag(const engine::PointerEvent&)
{
    m_hideTopBottomTime = 0;
    m_freezeHideTopBottomTime = false;
}

void ScrollerTopBottomButton::OnUpdate()
{
    if (m_freezeHideTopBottomTime) {
        return;
    }
    m_hideTopBottomTime += engine::Clock::Step();
    if (m_hideTopBottomTime >= m_hideTopBottomTimeCD) {
        m_freezeHideTopBottomTime = true;
        FadeOut(m_btnTopBtn);
        FadeOut(m_btnBottomBtn);
    }
}

void ScrollerTopBottomButton::Show(const engine::Ref<engine::Button>& button)
{
    const auto group = button->GetComponent<engine::CanvasGroup>();
    engine::KillTweens(group);
    group->SetAlpha(1);
    group->SetBlocksInput(true);
    button->GetObject().SetActive(true);
}

void ScrollerTopBottomButton::FadeOut(const engine::Ref<engine::Button>& button)
{
    const auto group = button->GetComponent<engine::CanvasGroup>();
    group->SetBlocksInput(false);
    engine::FadeTo(group, 0, FadeTime).OnComplete({ button.Get(), [button] { button->GetObject().SetActive(false); } });
}

// Jumps.

float ScrollerTopBottomButton::PositionOfCurrentMap(int current, int mapCount, float listHeight)
{
    const float shownRows = listHeight / RowHeight;
    const int rowsAbove = static_cast<int>(shownRows * 0.5f + 0.5f) - 1;
    const int row = current > 1 ? current / 2 - 1 : 0;
    const float rest = static_cast<float>((mapCount + 1) / 2) - shownRows;
    return rest <= 0 ? 1 : std::clamp(1 - static_cast<float>(row - rowsAbove) / rest, 0.0f, 1.0f);
}

float ScrollerTopBottomButton::CurrentMapPosition() const
{
    const PlayerData& player = *PlayerDataMgr::Instance().playerData;
    const std::size_t current =
        _eMainType == EMainType::Advanced ? player.AdvancedMap.size() : static_cast<std::size_t>(player.GetMainLevel());
    const std::size_t maps = MainMapListViewManager::Instance().GetShowMapList(_eMainType).size();
    return PositionOfCurrentMap(static_cast<int>(current), static_cast<int>(maps), list->WindowHeight());
}

void ScrollerTopBottomButton::Jump(Way way)
{
    const auto config =
        _eMainType == EMainType::Advanced ? AllConfigManager::PremiumConfige() : AllConfigManager::NormalConfige();
    if (config == nullptr || config->LevelsData().empty()) {
        return;
    }
    Show(way == Way::Up ? m_btnBottomBtn : m_btnTopBtn);
    const engine::Ref<engine::ScrollView>& view = list->GetScrollView();
    const float end = way == Way::Up ? 1 : 0;
    const float near = MapsToTheEnd / static_cast<float>(config->LevelsData().size());
    const float position = view->VerticalPosition();
    float target = CurrentMapPosition();
    if (target == end || (way == Way::Up ? position > target - near : position < target + near)) {
        target = end;
        (way == Way::Up ? m_btnTopBtn : m_btnBottomBtn)->GetObject().SetActive(false);
    }
    engine::KillTweens(view);
    view->Stop();
    engine::ScrollToY(view, target, JumpTime);
    m_hideTopBottomTime = 0;
}

} // namespace vistoro
