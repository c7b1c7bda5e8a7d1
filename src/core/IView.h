#pragma once

#include "core/ViewDatas.h"

#include <string>

namespace vistoro {

/// The sheets that views lie on, from the back to the front.
enum class EViewLayer {
    BackgroundLayer = 0,
    FixedLayer = 1,
    LevelLayer = 2,
    PopLayer = 3,
    TipLayer = 4,
    TutorialLayer = 5,
    TransitionLayer = 6,
    CacheLayer = 7, ///< never seen: pre-loaded views wait here for their first use
};

/// How a view comes in.
enum class EViewShow { None = 0, Fade = 1, Scale = 2, MoveFade = 3, DownMove = 4, Shake = 5, RTL = 6 };

/// How a view goes.
enum class EViewClose { None = 0, Fade = 1, Scale = 2, MoveFade = 3, DownMove = 4 };

/// What the view manager knows of a view.
class IView {
public:
    virtual ~IView() = default;

    virtual std::string ClassName() const = 0; ///< what analytics calls the class
    virtual std::string ViewName() const = 0; ///< what analytics calls the screen
    virtual EViewLayer ViewLayer() const = 0;
    virtual EViewShow ViewShow() const = 0;
    virtual EViewClose ViewClose() const = 0;
    virtual bool DontDestroy() const = 0; ///< closed, it waits for its next show with all its state

    virtual void InitView() = 0;
    virtual void Show(const ViewDatas& datas) = 0;
    virtual void Close() = 0;
};

} // namespace vistoro
