#include "level/PopupWindowsMgr.h"

#include "core/ViewAttribute.h"
#include "data/NativeDataManager.h"
#include "engine/app/Clock.h"
#include "engine/types/Type.h"
#include "level/LevelManager.h"
#include "level/PopupWindowData.h"
#include "support/GameViews.h"

namespace vistoro {
namespace {

/// A popup of each limit. They borrow the template of another view, so none ever opens.
template <ShowTypePopup Limit> class TestPopup : public PopupWindowsBaseView {
public:
    static void Describe(engine::Type<TestPopup>& type)
    {
        type.template Base<PopupWindowsBaseView>();
        type.Attribute(ViewAttribute("Views/NoWifiPopupView"));
        type.Attribute(PopupWindowsAttribute(EViewShowOrder::Third, Limit, &IsReady));
    }
    static bool IsReady()
    {
        if (fails) {
            throw engine::InvalidOperation("not now");
        }
        return ready;
    }
    static inline bool ready = true, fails = false;

    std::string ClassName() const override { return {}; }
    std::string ViewName() const override { return {}; }
    EViewLayer ViewLayer() const override { return EViewLayer::PopLayer; }
    EViewShow ViewShow() const override { return EViewShow::None; }
    EViewClose ViewClose() const override { return EViewClose::None; }
};
using Always = TestPopup<ShowTypePopup::None>;
using OncePerRun = TestPopup<ShowTypePopup::EveryTime>;
using Daily = TestPopup<ShowTypePopup::EveryDay>;

class PopupWindowsMgrTest : public test::ViewsTest {
protected:
    PopupWindowsMgrTest()
    {
        engine::TypeRegistry::Register<Always>();
        engine::TypeRegistry::Register<OncePerRun>();
        engine::TypeRegistry::Register<Daily>();
        Always::ready = OncePerRun::ready = Daily::ready = true;
        Always::fails = false;
        engine::Calendar::Set(engine::DateTime(2026, 3, 5, 12), false);
        MakePopups();
    }
    void MakePopups()
    {
        engine::Object::Create("Managers")->AddComponent<LevelManager>();
        engine::Object::Create("Popups")->AddComponent<PopupWindowsMgr>();
        // What is offered stays in the queue and can be counted.
        QueueTaskManager::Instance().LockQueueTaskList(QueueTaskScenesType::MainEffect);
        Step();
        popups = PopupWindowsMgr::Instance();
    }
    void StartAgain()
    {
        const engine::DateTime now = engine::Calendar::Now();
        Restart();
        engine::Calendar::Set(now, false);
        MakeViews();
        MakePopups();
    }

    engine::Ref<PopupWindowsMgr> popups;
};

TEST_F(PopupWindowsMgrTest, ADailyPopupThatWasSeenComesBackOnAnotherDay)
{
    EXPECT_TRUE(popups->TryShowView<Daily>());
    EXPECT_TRUE(popups->IsShowView<Daily>()) << "it waits for its turn, and nobody has seen it yet";

    const auto record = NativeDataManager::GetNativeData<PopupWindowData>("PopupWindowData");
    record->TheDataShowViewName = { engine::TypeOf<Daily>().Name() };
    record->Save(true);
    EXPECT_FALSE(popups->IsShowView<Daily>());
    EXPECT_TRUE(popups->IsShowView<Always>());
    StartAgain();
    EXPECT_FALSE(popups->IsShowView<Daily>());
    engine::Calendar::Set(engine::DateTime(2026, 4, 5, 12), false); // the same day of another month
    EXPECT_TRUE(popups->IsShowView<Daily>());
}

TEST_F(PopupWindowsMgrTest, AnOfferTakesTheFirstThatIsReady)
{
    const auto isWaiting = [] {
        return !QueueTaskManager::Instance().QueueTaskListIsFinished(QueueTaskScenesType::MainEffect);
    };
    Always::fails = true;
    OncePerRun::ready = false;
    popups->TryShowViews({ &engine::TypeOf<Always>(), &engine::TypeOf<OncePerRun>() });
    EXPECT_GE(TakeComplaints().size(), 1u);
    EXPECT_FALSE(isWaiting());
    popups->TryShowViews({ &engine::TypeOf<OncePerRun>(), &engine::TypeOf<Daily>() });
    EXPECT_TRUE(isWaiting());
}

} // namespace
} // namespace vistoro
