#pragma once

#include "core/ViewDatas.h"
#include "engine/types/Ref.h"
#include "level/QueueTaskManager.h"

#include <functional>

namespace engine {
class TypeInfo;
}

namespace vistoro {

class ViewBase;

/// The rank of what waits in the queues; lower ones run earlier.
enum class LevelPopSort {
    AD = 0,
    NoADPopup,
    SubscriptionPopup,
    AreaUnlock,
    ContinuousTask,
    LevelQuest,
    Rate,
    ChestReward,
    TreasureChestProgress,
    NewRadarAndGlassGuide,
    MainLevelSuccessView,
    LevelSuccess,
    NewRadarActiveTip,
    CompassGuide,
    AreaTipsGuide,
    NewRadarTip,
    GigBagTipView,
    LevelQuestShowTipEffectView,
    LevelQuestTipView,
    RadarImageFlyEffect,
    PassLevelFlyEffectView,
    PopupWindowsView,
    MainHalfPageView,
    ContinuousTaskGuide,
};

/// A popup that waits in a queue, with what it will be shown with.
struct LevelPopupView {
    using OpenCallBack = engine::Callback<void(const engine::Ref<ViewBase>&)>;
    /// Gets the step that sets the queue free, to call it when the time has come.
    using CloseCallback = engine::Callback<void(const engine::Action& next)>;

    explicit LevelPopupView(const engine::TypeInfo& viewType, ViewDatas datas = {})
        : viewType(&viewType),
          datas(std::move(datas))
    {
    }
    LevelPopupView(const engine::TypeInfo& viewType, OpenCallBack openCallBack, ViewDatas datas = {})
        : viewType(&viewType),
          openCallBack(std::move(openCallBack)),
          datas(std::move(datas))
    {
    }
    LevelPopupView(const engine::TypeInfo& viewType, CloseCallback closeCallback, ViewDatas datas = {})
        : viewType(&viewType),
          closeCallback(std::move(closeCallback)),
          datas(std::move(datas))
    {
    }

    /// It is due until it has been seen, and it has been when it opens: the player may leave before its turn.
    void ShowOnce(std::function<bool()> isSeen, std::function<void()> setSeen);

    /// Shows the view and holds the queue until it has closed.
    void ShowByQueueTask(QueueTaskScenesType scenesType) const;

    const engine::TypeInfo* viewType;
    std::function<bool()> isDue; ///< asked when it could show; none: always. What is no longer due leaves its turn
    /// An invitation that nobody has asked for: its turn begins with a moment in which no finger is on the
    /// screen, or the player would tap it in place of the button that they were about to reach.
    bool isUnasked = false;
    CloseCallback closeCallback; ///< none: the queue is free as soon as the view has closed
    OpenCallBack before; ///< right before it opens
    OpenCallBack openCallBack;
    ViewDatas datas;
};

} // namespace vistoro
