#include "content/WhereIsAssetAndCard.h"
#include "core/ViewMgr.h"
#include "data/NativeDataManager.h"
#include "data/WhereIsItemViewData.h"
#include "level/UnlockAreaManager.h"
#include "level/whereis/WhereIsLevelAndUI.h"
#include "level_screens/whereis/WhereIsDescriptionView.h"
#include "level_screens/whereis/WhereIsRoad.h"
#include "level_screens/whereis/WhereIsSucceedView.h"
#include "support/LevelApp.h"

using namespace vistoro;

class WhereIsLevelTest : public vistoro::test::LevelApp { };

TEST_F(WhereIsLevelTest, TheCharacterHidesInEveryQuarterAndThePassCountsOnce)
{
    BeginAtHome();
    const auto next = WhereIsAssetAndCard::GetRandomWhereIsAssetAndCard();
    ASSERT_EQ(next->WhereIsAsset->MapId(), "hawaii");
    EXPECT_FALSE(OpenWhereIs(*next)) << "its files are not here";
    Deliver(next->WhereIsAsset->WhereIsBase(), "assets/release/android/where_is/where_is_base");
    Deliver(next->WhereIsAsset->WhereIsAdapter(), "assets/release/android/where_is/hawaii_where_is");
    ASSERT_TRUE(OpenWhereIs(*next));
    ASSERT_TRUE(StepTo(LevelManager::ELoadType::Loaded));

    const ViewMgr& views = *ViewMgr::Instance();
    MapLevelWhereIs& level =
        *LevelManager::Instance()->ConvertActiveLevelViewBase<WhereIsLevelAndUI>()->MapLevel();
    const auto season = NativeDataManager::GetNativeData<WhereIsItemViewData>();
    for (int quarter = 1; quarter <= 4; ++quarter) {
        ASSERT_TRUE(app->StepUntil([&] { return views.IsViewShow<WhereIsDescriptionView>(); })) << quarter;
        Step(60);
        views.GetView<WhereIsDescriptionView>()->CloseSelf();
        ASSERT_TRUE(app->StepUntil([&] { return !views.IsViewShow<WhereIsDescriptionView>(); })) << quarter;
        Step(60);
        const auto hidden = level.ItemsInReach();
        ASSERT_EQ(hidden.size(), 1u) << quarter;
        EXPECT_FALSE(UnlockAreaManager::Instance()->Hides(hidden.front()->GetTransform().Position().XY())) << quarter;
        level.FindItem(hidden.front());
        level.FindItem(hidden.front()); // a second tap in the same frame
        EXPECT_EQ(level.TreasureFindCount(), quarter);
    }
    ASSERT_TRUE(app->StepUntil([&] { return views.IsViewShow<WhereIsSucceedView>(); }));
    ASSERT_TRUE(StepTo(LevelManager::ELoadType::NoLoad));
    EXPECT_EQ(season->collectionProgress, 1);
    EXPECT_EQ(season->passLevelCount, 2);
}
