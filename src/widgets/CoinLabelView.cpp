#include "widgets/CoinLabelView.h"

#include "core/CoreEvents.h"
#include "core/EngineExtensions.h"
#include "core/EventMgr.h"
#include "data/PlayerDataMgr.h"
#include "engine/anim/Tween.h"
#include "engine/text/Label.h"
#include "engine/types/Type.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"

#include <charconv>
#include <memory>

namespace vistoro {

void CoinLabelView::Describe(engine::Type<CoinLabelView>& type)
{
    type.Base<Component>();
    type.Field("_imgItemIcon", &CoinLabelView::_imgItemIcon);
    type.Field("_txtItemNum", &CoinLabelView::_txtItemNum);
    type.Field("_btnAdd", &CoinLabelView::_btnAdd);
    type.Field("_transAdd", &CoinLabelView::_transAdd);
}

void CoinLabelView::InitCoinLabel(engine::Action clickCallback, bool btnActive)
{
    _btnAdd->onClick.RemoveAll();
    if (clickCallback) {
        _btnAdd->onClick.Add(std::move(clickCallback));
    }
    AddListener();
    RefreshCountText();
    SetBtnActive(btnActive);
}

void CoinLabelView::AddListener()
{
    EventMgr::Instance().AddListener<CoinChangeEvent>({ this, &CoinLabelView::OnCoinChange });
    EventMgr::Instance().AddListener<CoinLabelViewToTop>({ this, &CoinLabelView::OnCoinLabelViewToTop });
}

void CoinLabelView::RemoveListener()
{
    EventMgr::Instance().RemoveListener<CoinChangeEvent>({ this, &CoinLabelView::OnCoinChange });
    EventMgr::Instance().RemoveListener<CoinLabelViewToTop>({ this, &CoinLabelView::OnCoinLabelViewToTop });
}

void CoinLabelView::RefreshCountText()
{
    engine::KillTweens(this); // an earlier count may still run
    _txtItemNum->SetText(std::to_string(PlayerDataMgr::Instance().Coin()));
}

void CoinLabelView::UpdateToCurrentNum(float duration, float delay)
{
    const std::string& text = _txtItemNum->Text();
    int number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error != std::errc() || end != text.data() + text.size()) {
        return;
    }
    engine::KillTweens(this); // an earlier count may still run
    const auto shown = std::make_shared<int>(number);
    const auto get = [shown] { return *shown; };
    const auto show = [this, shown](int value) {
        *shown = value;
        _txtItemNum->SetText(std::to_string(value));
    };
    engine::Animate(get, show, PlayerDataMgr::Instance().Coin(), duration).SetDelay(delay).SetTarget(this);
}

void CoinLabelView::SetBtnActive(bool active)
{
    EngineExtensions::UpdateActive(_transAdd, active);
    _btnAdd->SetInteractable(active);
}

engine::Vector3 CoinLabelView::GetIconPos() const
{
    return _imgItemIcon->GetTransform().Position();
}

void CoinLabelView::OnCoinLabelViewToTop(const CoinLabelViewToTop& event)
{
    if (event.isToTop) {
        EngineExtensions::GetOrAddComponent<engine::Canvas>(&GetObject())->SetSortingOrder(TopOrder);
    } else if (const auto canvas = GetComponent<engine::Canvas>()) {
        engine::Destroy(engine::Ref<Component>(canvas));
    }
}

} // namespace vistoro
