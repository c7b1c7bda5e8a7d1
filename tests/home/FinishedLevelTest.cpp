#include "core/EventMgr.h"
#include "core/ViewMgr.h"
#include "data/PlayerDataMgr.h"
#include "engine/input/Keys.h"
#include "engine/ui/Button.h"
#include "home/BackgroundView.h"
#include "home/finished/NewPictureView.h"
#include "home/finished/PassLevelRewardView.h"
#include "level/LevelEvents.h"
#include "level/LevelManager.h"
#include "level/findit/MapLevelFindIt.h"
#include "support/GameApp.h"

namespace vistoro {
namespace {

/// The way from the last find home, in the game that a new player has.
class FinishedLevelTest : public test::GameApp {
protected:
    FinishedLevelTest() { isNewPlayer = true; }

    struct Listener : engine::Tracked {
        void OnUnLoaded(const UnLoadLeveledEvent&) { ++unloads; }
        int unloads = 0;
    };

    template <class T> bool StepTo()
    {
        return app->StepUntil([] { return ViewMgr::InstanceExists() && ViewMgr::Instance()->IsViewShow<T>(); }, 60);
    }
    static engine::Ref<engine::Object> Claim()
    {
        return ViewMgr::Instance()->GetView<PassLevelRewardView>()->GetObject().Find("Safe/Claim");
    }
    static int Coins() { return PlayerDataMgr::Instance().Coin(); }

    Listener listener;
};

TEST_F(FinishedLevelTest, TheRewardIsPaidOnceAndTheLevelLeftOnce)
{
    Start();
    ASSERT_TRUE(app->StepUntil([] { return LevelManager::LoadType() == LevelManager::ELoadType::Loaded; }, 60));
    EventMgr::Instance().AddListener<UnLoadLeveledEvent>({ &listener, &Listener::OnUnLoaded });
    const auto shell = LevelManager::Instance()->ActiveLevelViewBase();
    dynamic_cast<MapLevelFindIt&>(*shell->MapLevelBase()).OnPassMap();

    ASSERT_TRUE(StepTo<PassLevelRewardView>());
    EXPECT_FALSE(Claim()->IsActiveInTree()) << "the chest opens first";
    ASSERT_TRUE(app->StepUntil([] { return Claim()->IsActiveInTree(); }));
    engine::Keys::ScriptPress(engine::Key::Back);
    Step();
    const int before = Coins();
    const auto button = Claim()->GetComponent<engine::Button>();
    button->Press();
    button->Press();
    EXPECT_EQ(Coins(), before + 12);

    ASSERT_TRUE(StepTo<BackgroundView>());
    Step(60);
    EXPECT_EQ(Coins(), before + 12);
    EXPECT_EQ(listener.unloads, 1);
    EXPECT_EQ(LevelManager::LoadType(), LevelManager::ELoadType::NoLoad);
    EXPECT_EQ(ViewMgr::GetTopView(), ViewMgr::Instance()->GetView<BackgroundView>());
    TakeComplaints();
}

TEST_F(FinishedLevelTest, AMapThatHasLeftTheListsKeepsNobodyInItsLevel)
{
    Start();
    ASSERT_TRUE(app->StepUntil([] { return LevelManager::LoadType() == LevelManager::ELoadType::Loaded; }, 60));
    ViewMgr::Instance()->ShowView<NewPictureView>(
        { .data = ViewDatas::Of(NewPictureViewData { "gone", ELevelType::Find_It, EMainType::Free }) });
    EXPECT_TRUE(StepTo<BackgroundView>());
    EXPECT_TRUE(app->StepUntil([] { return LevelManager::LoadType() == LevelManager::ELoadType::NoLoad; }));
    EXPECT_TRUE(app->StepUntil([] { return !ViewMgr::Instance()->IsViewShow<NewPictureView>(); }));
    EXPECT_FALSE(TakeFaults().empty()) << "somebody has to hear of it";
}

} // namespace
} // namespace vistoro
