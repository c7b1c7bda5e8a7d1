#include "core/CoreEvents.h"
#include "core/EventMgr.h"
#include "data/PlayerDataMgr.h"
#include "engine/text/Label.h"
#include "engine/text/Texts.h"
#include "engine/types/Type.h"
#include "engine/ui/Canvas.h"
#include "support/GameViews.h"
#include "widgets/CoinBar.h"
#include "widgets/CoinLabelView.h"
#include "widgets/FlyCoin.h"
#include "widgets/FlyCoinAtLevelView.h"
#include "widgets/ItemGetEffectView.h"
#include "widgets/LevelScreen.h"
#include "widgets/PropButtonEvents.h"

namespace vistoro {
namespace {

using engine::Ref;

class PlainLevelScreen : public LevelScreen {
public:
    static void Describe(engine::Type<PlainLevelScreen>& type) { type.Base<LevelScreen>(); }
    std::string ClassName() const override { return {}; }
    std::string ViewName() const override { return {}; }
    EViewLayer ViewLayer() const override { return EViewLayer::LevelLayer; }
    EViewShow ViewShow() const override { return EViewShow::None; }
    EViewClose ViewClose() const override { return EViewClose::None; }
    Ref<engine::Object> CompassButton() const override { return compass; }

    Ref<engine::Object> compass;
};

class CoinFlightsTest : public test::ViewsTest {
protected:
    template <class T> Ref<T> Make(const std::string& name)
    {
        const auto source = engine::Assets::LoadNow<engine::Template>(name);
        return engine::Instantiate(source, &views->LayerRoot(EViewLayer::LevelLayer)->GetObject())->GetComponent<T>();
    }
    static Ref<engine::Label> LabelOf(const Ref<engine::Component>& widget)
    {
        return widget->GetObject().FindComponent<engine::Label>();
    }
    /// What the label shows, one after another, in this time.
    std::vector<std::string> Watch(const Ref<engine::Label>& label, double seconds)
    {
        std::vector<std::string> texts { label->Text() };
        for (double passed = 0; passed < seconds; passed += 1.0 / 60) {
            Step();
            if (label->Text() != texts.back()) {
                texts.push_back(label->Text());
            }
        }
        return texts;
    }
    Ref<LevelScreen> OpenLevel()
    {
        const Ref<engine::Object> layer(&views->LayerRoot(EViewLayer::LevelLayer)->GetObject());
        const Ref<LevelScreen> screen = engine::Object::Create("Screen", layer)->AddComponent<PlainLevelScreen>();
        LevelScreen::SetCurrent(screen);
        return screen;
    }
    /// Asks for the level's panel and counts the answer.
    static engine::Task<> Ask(std::vector<Ref<FlyCoinAtLevelView>>* answers)
    {
        answers->push_back(co_await FlyCoinAtLevelView::GetFlyCoinAtLevelViewAsync());
    }
};

TEST_F(CoinFlightsTest, EveryCoinBringsItsShareAndTheSumIsExact)
{
    const struct {
        int start, sum;
        std::vector<std::string> texts;
    } cases[] = { { 100, 25, { "100", "104", "108", "112", "116", "120", "125" } },
        { 10, 3, { "10", "11", "12", "13" } }, { 7, 0, { "7" } } };
    const auto bar = Make<CoinBar>("Widgets/CoinBar");
    for (const auto& each : cases) {
        int closed = 0;
        bar->ShowAnimation({ 0, -3, 0 }, each.start, each.sum, [&] { ++closed; });
        EXPECT_EQ(Watch(LabelOf(bar), 4), each.texts);
        EXPECT_EQ(closed, 1);

        bar->SetCoinText(each.start);
        bar->TakeIn(each.sum, [&] { ++closed; });
        EXPECT_EQ(Watch(LabelOf(bar), 2), each.texts) << "from a pile";
        EXPECT_EQ(closed, 2);
        EXPECT_TRUE(bar->GetObject().FindComponents<FlyCoin>().empty());
        EXPECT_EQ(LabelOf(bar)->GetObject().Parent()->GetTransform().LocalScale(), engine::Vector3(1, 1, 1));
    }
}

TEST_F(CoinFlightsTest, TheCounterLooksLikeTheOneThatItCovers)
{
    const auto bar = Make<CoinBar>("Widgets/CoinBar");
    const auto own = Make<CoinLabelView>("Widgets/CoinLabel");
    for (const char* language : { "en", "ar" }) {
        engine::Texts::SetLanguage(language);
        EXPECT_EQ(bar->GetObject().Find("Frame/Icon")->GetTransform().Position(),
            own->GetObject().Find("Icon")->GetTransform().Position());
    }
}

TEST_F(CoinFlightsTest, FlightsThatOverlapAllCloseAndKeepThePanelDown)
{
    std::vector<Ref<FlyCoinAtLevelView>> answers;
    engine::Start(Ask(&answers));
    ASSERT_TRUE(app->StepUntil([&] { return answers.size() == 1; }));
    EXPECT_FALSE(answers[0]); // no level

    const auto screen = OpenLevel();
    engine::Start(Ask(&answers));
    engine::Start(Ask(&answers));
    ASSERT_TRUE(app->StepUntil([&] { return answers.size() == 3; }));
    ASSERT_TRUE(answers[1]);
    EXPECT_EQ(answers[1], answers[2]);
    EXPECT_EQ(screen->GetObject().ChildCount(), 1);

    const auto panel = answers[1];
    const float hidden = panel->GetTransform().Position().y;
    std::string closed;
    panel->ShowAnimation({ -1, -3, 0 }, 100, 10, [&] { closed += 'a'; });
    Step(18);
    panel->ShowAnimation({ 1, -3, 0 }, 110, 20, [&] { closed += 'b'; });
    ASSERT_TRUE(app->StepUntil([&] { return closed == "a"; }));
    Step(10);
    EXPECT_LT(panel->GetTransform().Position().y, hidden - 0.5f);
    const auto texts = Watch(LabelOf(panel), 3);
    EXPECT_EQ(texts.back(), "130");
    EXPECT_TRUE(std::is_sorted(texts.begin(), texts.end()));
    EXPECT_EQ(closed, "ab");
    EXPECT_NEAR(panel->GetTransform().Position().y, hidden, 0.01f);

    engine::Destroy(Ref<engine::Object>(&screen->GetObject()));
    engine::Start(Ask(&answers));
    ASSERT_TRUE(app->StepUntil([&] { return answers.size() == 4; }));
    EXPECT_FALSE(answers[3]);
}

TEST_F(CoinFlightsTest, BoughtPropsFlyToTheirButtonsAndTheViewCloses)
{
    const auto screen = OpenLevel();
    const Ref<engine::Object> button = engine::Object::Create("Compass", &screen->GetObject());
    dynamic_cast<PlainLevelScreen&>(*screen).compass = button;
    PlayerDataMgr::Instance().SetCompassCount(5);
    std::string log;
    EventMgr::Instance().AddListener<CompassDoScaleSetCountTextEvent>(
        [&](const CompassDoScaleSetCountTextEvent& event) { log += std::to_string(event.setCount); });
    EventMgr::Instance().AddListener<CompassDoScaleEvent>([&](const CompassDoScaleEvent&) { log += "!"; });
    using Items = std::vector<ItemGetEffectView::AnimationItem>;
    const Items compassAndHourglass { { PropsType::Compass, 3 }, { PropsType::Hourglasses, 1 } };

    Show<ItemGetEffectView>()->SetData(compassAndHourglass);
    views->GetView<ItemGetEffectView>()->Back(); // a hasty player
    Step(90);
    EXPECT_EQ(log, "2"); // what the player had before
    Step(10);
    EXPECT_EQ(log, "2!");
    EXPECT_TRUE(views->IsViewShow<ItemGetEffectView>());
    Step(75);
    EXPECT_FALSE(views->IsViewShow<ItemGetEffectView>());

    Show<ItemGetEffectView>()->SetData(compassAndHourglass);
    Step(10);
    engine::Destroy(button); // the player leaves the level
    Step(115);
    EXPECT_EQ(log, "2!2");
    EXPECT_FALSE(views->IsViewShow<ItemGetEffectView>());

    Show<ItemGetEffectView>()->SetData({ { PropsType::Coin, 1 } }); // has no picture there
    Step();
    EXPECT_FALSE(views->IsViewShow<ItemGetEffectView>());
}

TEST_F(CoinFlightsTest, TheLabelFollowsThePlayersCoinsOrRollsToThem)
{
    const auto set = [](int coins) {
        PlayerDataMgr::Instance().ChangeTogether([=](PlayerData& player) { player.Coin = coins; });
    };
    const auto change = [&](int coins) {
        set(coins);
        EventMgr::Instance().Raise(CoinChangeEvent());
    };
    const auto coins = Make<CoinLabelView>("Widgets/CoinLabel");
    const auto text = LabelOf(coins);
    int clicks = 0;
    coins->InitCoinLabel([&] { ++clicks; }, true);
    coins->InitCoinLabel([&] { ++clicks; }, true);
    coins->GetComponent<engine::Button>()->Press();
    EXPECT_EQ(clicks, 1);
    change(100);
    EXPECT_EQ(text->Text(), "100");

    coins->RemoveListener();
    change(110);
    coins->UpdateToCurrentNum(1, 0.5f);
    set(500); // too late for this roll
    Step(25);
    EXPECT_EQ(text->Text(), "100");
    EXPECT_GT(Watch(text, 1.5).size(), 5u);
    EXPECT_EQ(text->Text(), "110");

    text->SetText("1,000");
    coins->UpdateToCurrentNum(0.1f, 0);
    Step(20);
    EXPECT_EQ(text->Text(), "1,000");
}

TEST_F(CoinFlightsTest, TheLabelRisesAbovePopupsAndComesBack)
{
    const auto coins = Make<CoinLabelView>("Widgets/CoinLabel");
    coins->AddListener();
    for (const bool isToTop : { false, true, true, false }) {
        EventMgr::Instance().Raise(CoinLabelViewToTop(isToTop));
        const auto canvas = coins->GetComponent<engine::Canvas>();
        ASSERT_EQ(static_cast<bool>(canvas), isToTop);
        EXPECT_EQ(canvas ? canvas->SortingOrder() : 700, 700);
    }
}

} // namespace
} // namespace vistoro
