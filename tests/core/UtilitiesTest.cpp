#include "core/ComponentSingleton.h"
#include "core/EngineExtensions.h"
#include "core/ExtensionFounction.h"
#include "core/GameLog.h"
#include "core/RectLayoutTool.h"
#include "core/Singleton.h"
#include "core/TimeUtil.h"
#include "engine/app/Clock.h"
#include "engine/render/Texture.h"
#include "engine/storage/Files.h"
#include "engine/text/Label.h"
#include "engine/types/Type.h"
#include "support/ViewTest.h"

#include <limits>

namespace vistoro {
namespace {

using engine::DateTime;
using engine::Object;
using engine::Ref;
using engine::test::AppTest;

class Lighthouse : public ComponentSingleton<Lighthouse> {
public:
    static void Describe(engine::Type<Lighthouse>& type)
    {
        type.Base<ComponentSingletonBase>();
        type.Attribute(ComponentSingletonAttribute(EComponentSingletonType::ExitsInScene));
    }
};

class Kiosk : public ComponentSingleton<Kiosk> {
public:
    static void Describe(engine::Type<Kiosk>& type)
    {
        type.Base<ComponentSingletonBase>();
        type.Attribute(ComponentSingletonAttribute(EComponentSingletonType::CreateOnNewSceneObject, true));
    }
};

class SingletonTest : public AppTest { };

TEST_F(SingletonTest, TheFirstAccessChoosesAndLaterCopiesRemoveThemselves)
{
    EXPECT_FALSE(Lighthouse::Instance());
    EXPECT_EQ(TakeComplaints().size(), 1u);
    const Ref<Object> first = Object::Create("first"), second = Object::Create("second");
    first->AddComponent<Lighthouse>();
    second->AddComponent<Lighthouse>();
    EXPECT_EQ(&Lighthouse::Instance()->GetObject(), first.Get());
    const Ref<Object> third = Object::Create("third");
    third->AddComponent<Lighthouse>();
    EXPECT_FALSE(third);
    EXPECT_TRUE(second);
}

TEST_F(SingletonTest, OneThatGoesWithItsSceneIsMadeAnew)
{
    const Ref<Kiosk> kiosk = Kiosk::Instance();
    EXPECT_TRUE(kiosk->GetObject().Name().ends_with("Kiosk(Singleton)"));
    engine::Destroy(Ref<Object>(&kiosk->GetObject()));
    EXPECT_FALSE(Kiosk::InstanceExists());
    EXPECT_TRUE(Kiosk::Instance());
    Kiosk::SetInstance({});
    EXPECT_TRUE(Kiosk::InstanceExists());
    EXPECT_EQ(TakeComplaints().size(), 1u);
}

class Bakery : public Singleton<Bakery> {
public:
    inline static bool hasFlour = false;
    void Init() override
    {
        if (!hasFlour) {
            throw engine::InvalidOperation("no flour");
        }
        hasBread = true;
    }
    bool hasBread = false;
};

TEST_F(SingletonTest, NobodyGetsAnInstanceThatFailedToBegin)
{
    EXPECT_THROW(Bakery::Instance(), engine::InvalidOperation);
    EXPECT_THROW(Bakery::Instance(), engine::InvalidOperation);
    Bakery::hasFlour = true;
    EXPECT_TRUE(Bakery::Instance().hasBread);
}

class GameLogTest : public AppTest {
protected:
    GameLogTest()
        : listener(engine::Log::AddListener([this](const engine::LogLine& line) { lines += line.text + "\n"; }))
    {
    }
    ~GameLogTest() override
    {
        engine::Log::RemoveListener(listener);
        GameLog::EnableLogTime(false);
        GameLog::EnableLogFile(false);
        GameLog::EnableLogStack(true);
    }
    std::string lines;
    int listener;
};

TEST_F(GameLogTest, LinesHaveTheirForm)
{
    GameLog::Log("x");
    GameLog::Log("A", "x");
    GameLog::LogFormat("{1}-{0}", 1, "a");
    GameLog::LogColor("x", { 0.5f, 0.5f, 0.5f, 1 });
    GameLogExtension::Log(*this, "x");
    EXPECT_EQ(lines,
        "> x\n>  [A]::x\n> a-1\n<color=#808080>x</color>\n"
        ">  [vistoro::(anonymous namespace)::GameLogTest_LinesHaveTheirForm_Test]::x\n");
}

TEST_F(GameLogTest, TheFileGetsMarkedLines)
{
    engine::Calendar::Set(DateTime(2026, 3, 5, 10, 0, 7, DateTime::Kind::Local), false);
    GameLog::InitGameLog();
    GameLog::EnableLogFile(true);
    GameLog::EnableLogStack(false);
    GameLog::EnableLogTime(true);
    GameLog::LogWarning("careful");
    GameLog::LogErrorFormat("{}", "broken");
    GameLog::LogColor("console only", {});
    EXPECT_EQ(engine::Files::ReadText((dataFolder / "Log/2026_03_05_10_00_07.log").string()),
        "[W]2026-03-05-10-00-07careful\n[E]> 2026-03-05-10-00-07broken\n");
    TakeComplaints();
}

class TimeUtilTest : public AppTest { };

TEST_F(TimeUtilTest, StampsAreUtcWhateverTheZone)
{
    engine::Calendar::SetZone("Asia/Shanghai");
    engine::Calendar::Set(DateTime(2024, 1, 1, 0, 0, 0, DateTime::Kind::Utc), false);
    EXPECT_EQ(TimeUtil::GetCurrentTimeStamp(), 1704067200);
    EXPECT_EQ(TimeUtil::GetTimeStamp(DateTime(1970, 1, 1, 8)), 0);
    EXPECT_EQ(TimeUtil::ConvertTimeSpanToLocalTime(0), DateTime(1970, 1, 1, 8));
    EXPECT_EQ(TimeUtil::GetTimeStamp(DateTime(2040, 1, 1, 8)), 2208988800);
    EXPECT_EQ(TimeUtil::ConvertTimeSpanToLocalTime(2208988800), DateTime(2040, 1, 1, 8));
    EXPECT_FALSE(TimeUtil::IsToday(std::numeric_limits<std::int64_t>::min())) << "from a damaged file";
}

TEST_F(TimeUtilTest, ADayIsADateWhereThePlayerIs)
{
    engine::Calendar::SetZone("Asia/Shanghai");
    const auto utc = [](int month, int day, int hour) {
        return DateTime(2026, month, day, hour, 0, 0, DateTime::Kind::Utc);
    };
    EXPECT_TRUE(TimeUtil::IsSameDay(utc(3, 5, 16), utc(3, 6, 15))); // midnight is at 16:00
    EXPECT_FALSE(TimeUtil::IsSameDay(utc(3, 5, 15), utc(3, 5, 16)));
    EXPECT_FALSE(TimeUtil::IsSameDay(utc(3, 5, 12), utc(4, 5, 12)));
    EXPECT_FALSE(TimeUtil::IsSameDay(DateTime(2025, 3, 5), DateTime(2026, 3, 5)));
    engine::Calendar::Set(utc(3, 5, 16), false);
    EXPECT_TRUE(TimeUtil::IsToday(DateTime(2026, 3, 6, 23, 59)));
}

TEST(CountdownTest, HoursAndMinutesGoOnBeyondTheirUsualEnd)
{
    EXPECT_EQ(TimeUtil::Countdown(26 * 3600 + 65), "26:01:05");
    EXPECT_EQ(TimeUtil::ShortCountdown(65), "01:05");
    EXPECT_EQ(TimeUtil::ShortCountdown(6005), "100:05");
    EXPECT_EQ(TimeUtil::ShortCountdown(-1), "00:00") << "the last frame may overshoot";
}

TEST(FormatDoubleTest, PricesKeepTheirCents)
{
    const std::pair<double, double> cases[] = { { 1.996, 1.99 }, { 1.234, 1.23 }, { 2.5, 2.5 }, { 2.3, 2.3 },
        { 4.1, 4.1 }, { 9.7, 9.7 }, { 0, 0 }, { 1.999, 1.99 }, { 4.99, 4.99 } };
    for (const auto& [number, shown] : cases) {
        EXPECT_DOUBLE_EQ(TimeUtil::FormatDouble(number), shown) << number;
    }
}

TEST(EscapeURLTest, BlanksAndSignsAreEscaped)
{
    EXPECT_EQ(EngineExtensions::EscapeURL("a b+c&é/"), "a%20b%2Bc%26%C3%A9%2F");
}

class DelayTest : public AppTest { };

TEST_F(DelayTest, CallsComeInTimeUnlessTheOwnerIsOff)
{
    const Ref<Object> object = Object::Create("owner");
    const Ref<Kiosk> owner = object->AddComponent<Kiosk>();
    std::string calls;
    EngineExtensions::StartDelayed(*owner, 0, [&] { calls += '0'; });
    EXPECT_EQ(calls, "0");
    EngineExtensions::StartDelayed(*owner, 2, [&] { calls += '2'; });
    EngineExtensions::StartDelayed(*owner, 2, engine::Action());
    ExtensionFounction::DelayTime(*owner, 1, [&] { calls += 's'; });
    ExtensionFounction::DelayTime(*owner, 3, [&] { calls += 'x'; });
    Step();
    EXPECT_EQ(calls, "0");
    Step();
    EXPECT_EQ(calls, "02");
    Step(1, 1);
    EXPECT_EQ(calls, "02s");
    object->SetActive(false);
    object->SetActive(true);
    Step(3, 2);
    EXPECT_EQ(calls, "02s");
}

class PictureTest : public AppTest { };

TEST_F(PictureTest, ASpriteLosesTheEdgeAndGivesItsPixelsBack)
{
    engine::Pixels pixels { 4, 3, std::vector<std::uint8_t>(4 * 3 * 4) };
    for (std::size_t i = 0; i < pixels.rgba.size(); ++i) {
        pixels.rgba[i] = static_cast<std::uint8_t>(i / 4);
    }
    const Ref<engine::Sprite> sprite = ExtensionFounction::GetSprite(engine::Texture::Create(pixels));
    const engine::Pixels part = ExtensionFounction::GetTexture2D(sprite)->Read();
    EXPECT_EQ(part.width, 2);
    EXPECT_EQ(part.rgba, (std::vector<std::uint8_t> { 5, 5, 5, 5, 6, 6, 6, 6 }));
}

class MeasureTest : public engine::test::ViewTest { };

TEST_F(MeasureTest, AnotherFontSizeIsOnlyTried)
{
    const Ref<Object> object =
        Make(R"({"name": "text", "components": [{"type": "Label", "text": "treasure", "size": 30}]})");
    engine::Label& text = *object->GetComponent<engine::Label>();
    const float shown = RectLayoutTool::GetTextPreferredWidthSize(text, 30);
    EXPECT_NEAR(RectLayoutTool::GetTextPreferredWidthSize(text, 60), shown * 2, shown * 0.05f);
    EXPECT_EQ(text.FontSize(), 30);
}

} // namespace
} // namespace vistoro
