#pragma once

#include "core/ViewDatas.h"
#include "engine/types/Ref.h"

#include <functional>

namespace vistoro {

class ViewBase;

/// How someone asks `ViewMgr` for a view. Name what matters, in the order of the members,
/// and leave out the rest:
///
///     ViewMgr::Instance()->ShowView<LevelPauseView>({
///         .data = ViewDatas::Of(mapID),
///         .opened = { this, &LevelView::OnPaused },
///         .closed = { this, [this] { Resume(); } },
///     });
template <class T = ViewBase> struct ViewRequest {
    using ViewCallback = engine::Callback<void(const engine::Ref<T>&)>;

    ViewDatas data = {}; ///< what `OnShow` gets
    ViewCallback before = {}; ///< gets a new view before it is initialised, a loaded one before it is shown
    ViewCallback opened = {}; ///< gets the view after it was shown, or loaded if that was all
    engine::Action closed = {}; ///< once the view has closed
    /// Instead of the others, when the view cannot be loaded or comes too late. Without it
    /// `closed` runs then, so that whoever waits for the end of the view goes on.
    engine::Action failed = {};
    /// Asked once the view could show: loading takes some frames, in which the player may have
    /// gone on. A view that is no longer due never shows.
    std::function<bool()> isDue = {};
    bool isSync = false; ///< the template is loaded before the call returns
};

} // namespace vistoro
