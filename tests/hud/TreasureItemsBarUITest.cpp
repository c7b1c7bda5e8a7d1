#include "engine/ui/ScrollView.h"
#include "hud/PictureLevelView.h"
#include "modes/findit/FinditLevelAndUI.h"
#include "support/LevelApp.h"

using namespace vistoro;

using TreasureItemsBarUITest = vistoro::test::LevelApp;

TEST_F(TreasureItemsBarUITest, OneThingTooManyIsStillReached)
{
    BeginAtHome();
    Open(*Map().findit);
    const auto bar = dynamic_cast<PictureLevelView&>(*LevelScreen::Current()).Bar();
    const auto list = bar->GetObject().FindComponent<engine::ScrollView>();
    std::vector<std::string> names(static_cast<std::size_t>(bar->CanShowItemCount()), "shell"); // the last one is cut
    bar->Init(names, {});
    bar->ToLocation(bar->GetItemList().back());
    Step(60);
    EXPECT_FLOAT_EQ(list->Position().x, 1);
}
