#pragma once

#include "core/GameEvent.h"
#include "engine/scene/Component.h"
#include "engine/types/Callback.h"

namespace engine {
class Button;
class Image;
class Label;
} // namespace engine

namespace vistoro {

struct CoinChangeEvent;

/// Asks every coin label to draw above popups, or to go back to its place.
struct CoinLabelViewToTop : GameEvent {
    explicit CoinLabelViewToTop(bool isToTop) : isToTop(isToTop) { }
    bool isToTop;
};

/// The player's coins: an icon, the number, and a plus that leads to more. The number
/// follows every change at once. A screen that wants it to roll while the reward flies in
/// stops that first:
///
///     coinLabel->RemoveListener();
///     PlayerDataMgr::Instance().AddCoin("reward_chest", 50);
///     coinLabel->UpdateToCurrentNum(1, 1);
class CoinLabelView : public engine::Component {
public:
    static void Describe(engine::Type<CoinLabelView>& type);

    void InitCoinLabel(engine::Action clickCallback, bool btnActive);
    void AddListener();
    void RemoveListener();

    void RefreshCountText();
    /// Counts from the shown number to what the player has at this moment.
    void UpdateToCurrentNum(float duration, float delay);
    void SetBtnActive(bool active);
    engine::Vector3 GetIconPos() const; ///< where rewards fly to

private:
    static constexpr int TopOrder = 700; ///< above popups, tips and lessons

    void OnCoinChange(const CoinChangeEvent&) { RefreshCountText(); }
    void OnCoinLabelViewToTop(const CoinLabelViewToTop& event);

    engine::Ref<engine::Image> _imgItemIcon;
    engine::Ref<engine::Label> _txtItemNum;
    engine::Ref<engine::Button> _btnAdd;
    engine::Ref<engine::Object> _transAdd;
};

} // namespace vistoro
