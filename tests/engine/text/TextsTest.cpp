#include "engine/text/Texts.h"
#include "engine/assets/BundleWriter.h"
#include "engine/text/DateText.h"
#include "engine/text/Label.h"
#include "engine/text/LocalizedLabel.h"
#include "engine/text/Money.h"
#include "engine/text/ReadingOrder.h"
#include "engine/ui/Canvas.h"
#include "support/TestApp.h"

#include <fstream>

namespace engine::test {

namespace {

/// Runs with five small languages.
class TextsTest : public AppTest {
protected:
    TextsTest()
    {
        BundleWriter writer("texts");
        writer.AddText(AssetType::Text, "texts/en", R"({ "found": "Found {0}!", "only_english": "Hello!" })");
        writer.AddText(AssetType::Text, "texts/de-DE", R"({ "found": "{0} gefunden!" })");
        writer.AddText(AssetType::Text, "texts/he", "{ \"found\": \"\u05D0\u05D1 {0}!\" }");
        for (const char* language : { "texts/ja", "texts/zh-CN" }) {
            writer.AddText(AssetType::Text, language, R"({ "found": "{0}!" })");
        }
        const std::filesystem::path folder = dataFolder / "content";
        std::filesystem::create_directories(folder);
        const std::vector<std::uint8_t> bytes = writer.Finish();
        std::ofstream(folder / "texts.bundle", std::ios::binary) << std::string(bytes.begin(), bytes.end());
        std::ofstream(folder / "catalogue.json") << R"({ "bundles": [ "texts.bundle" ] })";

        AppOptions options = app->Options();
        options.contentFolder = folder;
        Run(options);
    }
};

} // namespace

TEST_F(TextsTest, GivesTheTextOfTheLanguageElseEnglishElseTheKey)
{
    EXPECT_EQ(Texts::Get("found"), "Found {0}!");
    Texts::SetLanguage("de-DE");
    EXPECT_EQ(Texts::Get("found"), "{0} gefunden!");
    EXPECT_EQ(Texts::Get("only_english"), "Hello!");
    Texts::SetLanguage("he");
    EXPECT_TRUE(Texts::IsRightToLeft());
    EXPECT_EQ(Texts::Get("found"), "!{0} \u05D1\u05D0");
    EXPECT_EQ(Texts::Get("only_english"), "Hello!");
    Texts::SetLanguage("fr-FR"); // not shipped
    EXPECT_EQ(Texts::Get("found"), "Found {0}!");

    EXPECT_EQ(Texts::Get("nothing"), "nothing");
    EXPECT_EQ(Texts::Get("nothing"), "nothing");
    EXPECT_EQ(TakeComplaints().size(), 1u);
}

TEST_F(TextsTest, DaysAreWrittenAsTheLanguageDoes)
{
    const DateTime day(2026, 3, 7, 23, 30);
    for (const auto& [language, written] : { std::pair { "en", "Mar 7, 2026" }, { "de-DE", "07.03.2026" },
             { "zh-CN", "2026\u5E743\u67087\u65E5" }, { "he", "2026 \u05E5\u05E8\u05DE\u05D1 7" } }) {
        Texts::SetLanguage(language);
        EXPECT_EQ(DateText(day), written);
    }
}

TEST(MoneyTest, NumbersFollowTheLanguageAndHaveCentsWhereTheCurrencyDoes)
{
    EXPECT_EQ(Money::WriteNumber(14.85, "USD", "en"), "14.85");
    EXPECT_EQ(Money::WriteNumber(9.9, "USD", "de-DE"), "9,9");
    EXPECT_EQ(Money::WriteNumber(3.75, "USD", "ar"), "3.75");
    EXPECT_EQ(Money::WriteNumber(48076.92, "VND", "vi"), "48077");
    EXPECT_EQ(Money::WriteNumber(3.75, "", "en"), "3.75") << "a store that names no currency";
}

TEST(MoneyTest, CurrenciesOfManyCountriesAreWritten)
{
    for (const char* currency : { "EUR", "XAF", "XOF" }) {
        EXPECT_TRUE(Money::Write(3300, currency)) << currency;
    }
}

TEST_F(TextsTest, DurationsAreWrittenAsTheLanguageDoes)
{
    EXPECT_EQ(DurationText(2, 5), "2d 5h");
    EXPECT_EQ(DurationText(2, 5, 0), "2d 5h 0m");
    Texts::SetLanguage("zh-CN");
    EXPECT_EQ(DurationText(2, 5), "2\u59295\u5C0F\u65F6");
    Texts::SetLanguage("ja");
    EXPECT_EQ(DurationText(2, 5), "2 \u65E5 5 \u6642\u9593");
    Texts::SetLanguage("he");
    EXPECT_EQ(DurationText(2, 5), ToDrawingOrder("\u05D9\u05D5\u05DE\u05D9\u05D9\u05DD, 5 \u05E9\u05E2\u05F3"))
        << "two days, in one word";
}

TEST_F(TextsTest, ALanguageWithoutTextsIsEnglishThroughout)
{
    Texts::SetLanguage("fa");
    EXPECT_FALSE(Texts::IsRightToLeft());
    EXPECT_EQ(DurationText(2, 5), "2d 5h");
    EXPECT_EQ(DateText({ 2026, 3, 7 }), "Mar 7, 2026");
}

TEST_F(TextsTest, BoundLabelsFollowTheLanguageAndLeaveOtherTextsAlone)
{
    const Ref<Object> object = Object::Create("Label", Canvas::Create());
    const Ref<Label> label = object->AddComponent<Label>();
    object->AddComponent<LocalizedLabel>()->SetKey("found");
    EXPECT_EQ(label->Text(), "Found {0}!");
    object->SetActive(false);
    Texts::SetLanguage("de-DE");
    EXPECT_EQ(label->Text(), "{0} gefunden!");
    label->SetText("3 gefunden!");
    object->SetActive(true);
    EXPECT_EQ(label->Text(), "3 gefunden!");

    LocalizedLabel::Write(label, [] { return Texts::Get("found") + " (3)"; });
    EXPECT_EQ(label->Text(), "{0} gefunden! (3)");
    Texts::SetLanguage("en");
    EXPECT_EQ(label->Text(), "Found {0}! (3)");
    DestroyNow(object);
    Texts::SetLanguage("en");
}

} // namespace engine::test
