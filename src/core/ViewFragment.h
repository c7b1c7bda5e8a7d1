#pragma once

#include "engine/scene/Component.h"

#include <string>

namespace engine {
class CanvasGroup;
class RectTransform;
} // namespace engine

namespace vistoro {

class ViewBase;
enum class ELevelType;

/// A page of a view, such as a tab of the home screen. Its view says when it is seen.
class ViewFragment : public engine::Component {
public:
    static void Describe(engine::Type<ViewFragment>& type);

    virtual std::string ClassName() const = 0;
    virtual std::string ScreenName() const = 0; ///< what analytics calls the page
    virtual void OnInitView(const engine::Ref<ViewBase>& parent);
    virtual void SetCanvasShow(bool isShown);
    virtual void OnShow();
    virtual void RefreshView() = 0;
    virtual void OnClose();

    void SetCurrentScreen() const; ///< tells analytics that the player looks at this page

protected:
    engine::Ref<ViewBase> parentView;
    engine::Ref<engine::CanvasGroup> canvasGroup;
    engine::Ref<engine::RectTransform> rectFragment;
};

/// A part of a page that belongs to one mode of the game.
class ViewFragmentChild : public engine::Component {
public:
    static void Describe(engine::Type<ViewFragmentChild>& type);

    bool IsShowing = false;

    virtual void InitView(ELevelType type, engine::Vector2 size);
    virtual void ShowView() { IsShowing = true; }
    virtual void CloseView() { IsShowing = false; }
    virtual void RefreshView() { }
    virtual void UpdateView() { }

protected:
    ELevelType levelType {};
};

} // namespace vistoro
