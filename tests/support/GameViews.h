#pragma once

#include "Game.h"
#include "core/MusicManager.h"
#include "core/ViewMgr.h"
#include "engine/assets/Assets.h"
#include "engine/input/Keys.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Button.h"
#include "support/ViewTest.h"

namespace vistoro::test {

/// The game's views on their layers, without the rest of the game. On a weak device: none
/// is loaded before it is asked for, which keeps tests short.
class ViewsTest : public engine::test::AppTest {
protected:
    ViewsTest()
    {
        RegisterGameTypes();
        MakeViews();
    }
    void MakeViews()
    {
        engine::Object::Create("MusicManager")->AddComponent<MusicManager>();
        engine::Instantiate(engine::Assets::LoadNow<engine::Template>("Game/ViewRoot"));
        views = ViewMgr::Instance();
        views->InitViewMgr(false);
    }
    /// A widget of the templates, on a level's screen.
    engine::Ref<engine::Object> MakeWidget(const std::string& name)
    {
        return engine::Instantiate(
            engine::Assets::LoadNow<engine::Template>(name), &views->LayerRoot(EViewLayer::LevelLayer)->GetObject());
    }
    /// Shows the view now.
    template <class T> engine::Ref<T> Show(ViewDatas datas = {})
    {
        views->ShowView<T>({ .data = std::move(datas), .isSync = true });
        return views->GetView<T>();
    }
    /// For views that something else shows.
    template <class T> engine::Ref<T> WaitFor()
    {
        EXPECT_TRUE(app->StepUntil([&] { return views->IsViewShow<T>(); }));
        return views->GetView<T>();
    }
    static void Press(const engine::Ref<ViewBase>& view, std::string_view button)
    {
        for (const auto& each : view->GetObject().FindComponents<engine::Button>()) {
            if (each->GetObject().Name() == button) {
                each->Press();
                return;
            }
        }
        ADD_FAILURE() << "there is no button " << button;
    }
    void PressBack()
    {
        engine::Keys::ScriptPress(engine::Key::Back);
        Step();
    }

    engine::Ref<ViewMgr> views;
};

} // namespace vistoro::test
