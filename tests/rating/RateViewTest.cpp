#include "rating/RateView.h"

#include "core/ILUtil.h"
#include "core/TimeUtil.h"
#include "core/ViewMgr.h"
#include "data/GameConfig.h"
#include "data/GameGlobalData.h"
#include "engine/app/Clock.h"
#include "engine/device/Browser.h"
#include "engine/device/Device.h"
#include "engine/ui/Button.h"
#include "rating/MailTemplate.h"
#include "sdk/TalvoSettings.h"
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
        Step(60); // the stars make room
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
    Step(60);
    Press("Close");
    EXPECT_EQ(GameGlobalData::LocalData().continuousRate5StarNums, 0);
    EXPECT_EQ(GameGlobalData::LocalData().playerRateNums, 0);
    EXPECT_TRUE(GameGlobalData::LocalData().HaveFinishRate());
    EXPECT_FALSE(GameGlobalData::LocalData().HaveRate5());
}

TEST_F(RateViewTest, TheLetterArrivesAsItWasWritten)
{
    Talvo::TalvoSettings::Instance().SupportEmail = "a@b.example,c@d.example?bcc=x";
    MailTemplate::SendRateMail("50% more owls + night?\nÄ & B", 3);
    ASSERT_FALSE(engine::Browser::Opened().empty());
    const std::string mail = engine::Browser::Opened().back();
    EXPECT_TRUE(mail.starts_with("mailto:a@b.example,c@d.example%3Fbcc%3Dx?subject=Rate%20")) << mail;
    const std::string body = mail.substr(mail.find("&body=") + 6);
    EXPECT_TRUE(body.starts_with("50%25%20more%20owls%20%2B%20night%3F%0A%C3%84%20%26%20B%0A--------------------%0A"
                                 "RATING%3A3%0AREPORTTIME%3A"))
        << body;
    std::size_t place = 0;
    for (const char* field : { "VERSION", "DEVICEID", "USER_ID", "LEVEL", "THELATESTUNLOCKMAP", "COIN", "HINT",
             "HOURGLASS", "PAYMENT%28MONTHLY%29", "COUNTRY", "LANGUAGE", "BRAND", "MODEL" }) {
        place = body.find(std::string("%0A") + field + "%3A", place);
        EXPECT_NE(place, body.npos) << field;
    }
}

TEST_F(RateViewTest, InArabicTheFirstStarIsTheRightmost)
{
    ILUtil::ChangeLanguage(ILLanguage::Arabic);
    Ask<RateView>();
    engine::Ref<engine::Button> rightmost;
    for (const auto& button : ViewMgr::GetTopView()->GetObject().FindComponents<engine::Button>()) {
        const auto x = [](const auto& star) { return star->GetTransform().Position().x; };
        if (button->GetObject().Name().starts_with("Star") && (!rightmost || x(button) > x(rightmost))) {
            rightmost = button;
        }
    }
    rightmost->Press();
    Step(60);
    Press("Send");
    EXPECT_NE(engine::Browser::Opened().back().find("rate-1"), std::string::npos);
}

TEST_F(RateViewTest, TheLetterSaysWhetherThePlayerPaidThisMonth)
{
    const engine::DateTime now = engine::Calendar::Now();
    const std::pair<std::int64_t, const char*> cases[] = {
        { 0, "PAYMENT(MONTHLY):no\n" },
        { TimeUtil::GetTimeStamp(now), "PAYMENT(MONTHLY):yes\n" },
        { TimeUtil::GetTimeStamp(engine::DateTime(now.Year() - 1, now.Month(), 15)), "PAYMENT(MONTHLY):no\n" },
    };
    for (const auto& [paid, line] : cases) {
        GameGlobalData::LocalData().lastIAPTimestamp = paid;
        EXPECT_NE(MailTemplate::GenerateMailUserContent().find(line), std::string::npos) << paid;
    }
}
