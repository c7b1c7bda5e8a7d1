#include "rating/RateView.h"

#include "core/ViewMgr.h"
#include "data/GameConfig.h"
#include "data/GameGlobalData.h"
#include "engine/device/Browser.h"
#include "engine/device/Device.h"
#include "engine/ui/Button.h"
#include "support/GameApp.h"

using namespace vistoro;

namespace {

class RateViewTest : public vistoro::test::GameApp {
protected:
    RateViewTest()
    {
        Start();
        EXPECT_TRUE(StepToHome());
    }
    ~RateViewTest() override { engine::Log::RemoveListener(listener); }

    template <class View> void Ask()
    {
        ViewMgr::Instance()->ShowView<View>({ .data = ViewDatas::Of(true), .isSync = true });
        Step(150);
    }
    static void Press(std::string_view name)
    {
        for (const auto& button : ViewMgr::GetTopView()->GetObject().FindComponents<engine::Button>()) {
            if (button->GetObject().Name() == name && button->IsRunning()) {
                button->Press();
                return;
            }
        }
        ADD_FAILURE() << "there is no button " << name;
    }
    /// How often the store was asked to ask.
    bool RateAndSeeReview(const char* star)
    {
        Ask<RateView>();
        const int before = reviews;
        Press(star);
        if (std::string_view(star) != "Star5") {
            Press("Send");
        }
        Press("Ok");
        Step(30);
        return reviews > before;
    }

private:
    int reviews = 0;
    int listener = engine::Log::AddListener(
        [this](const engine::LogLine& line) { reviews += line.text == "The store asks for a rating" ? 1 : 0; });
};

} // namespace

TEST_F(RateViewTest, TheStoreAsksAfterAFirstTopRatingAndAfterTwoInARow)
{
    EXPECT_TRUE(RateAndSeeReview("Star5"));
    EXPECT_FALSE(RateAndSeeReview("Star3"));
    EXPECT_FALSE(RateAndSeeReview("Star5"));
    EXPECT_TRUE(RateAndSeeReview("Star5"));
    EXPECT_EQ(GameGlobalData::LocalData().playerRateNums, 4);
}

TEST_F(RateViewTest, ALowerRatingPreparesALetterThatKeepsTheAccountSecret)
{
    Ask<RateViewOptimization>();
    Press("No");
    Press("Send");
    ASSERT_FALSE(engine::Browser::Opened().empty());
    const std::string mail = engine::Browser::Opened().back();
    EXPECT_TRUE(mail.starts_with("mailto:support@vistoro.example?subject=Rate%20Feedback-Vistoro%28")) << mail;
    EXPECT_NE(mail.find("RATING%3A0%0A"), mail.npos);
    EXPECT_EQ(mail.find(engine::Device::Identifier()), mail.npos);
}

TEST_F(RateViewTest, ClosingWithoutAnAnswerEndsTheStreakAndCountsNoRating)
{
    GameGlobalData::LocalData().continuousRate5StarNums = 1;
    Ask<RateView>();
    Press("Star3");
    Press("Close");
    EXPECT_EQ(GameGlobalData::LocalData().continuousRate5StarNums, 0);
    EXPECT_EQ(GameGlobalData::LocalData().playerRateNums, 0);
    EXPECT_TRUE(GameGlobalData::LocalData().HaveFinishRate());
    EXPECT_FALSE(GameGlobalData::LocalData().HaveRate5());
}
