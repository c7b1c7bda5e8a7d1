#include "core/ILData.h"
#include "core/ILUtil.h"
#include "data/LevelData.h"
#include "engine/assets/Assets.h"
#include "engine/device/Device.h"
#include "engine/json/JsonConvert.h"
#include "engine/storage/Files.h"
#include "engine/text/Texts.h"
#include "sdk/DeviceUtil.h"
#include "support/TestApp.h"

#include <regex>
#include <set>

using namespace vistoro;

namespace {

class LanguagesTest : public engine::test::AppTest { };

} // namespace

TEST_F(LanguagesTest, TheGameSpeaksTheDevicesLanguage)
{
    struct Case {
        const char *language, *region;
        ILLanguage expected;
        const char* code;
    };
    const Case cases[] = {
        { "en", "US", ILLanguage::English, "en" },
        { "fo", "FO", ILLanguage::English, "en" },
        { "fr", "CA", ILLanguage::French, "fr-FR" },
        { "zh", "CN", ILLanguage::Chinese, "zh-CN" },
        { "zh", "TW", ILLanguage::ChineseTW, "zh-TW" },
        { "pt", "PT", ILLanguage::Portuguese, "pt-PT" },
        { "pt", "BR", ILLanguage::PortugueseBR, "pt-BR" },
        { "hi", "IN", ILLanguage::Hindi, "en" }, // only its code tells, and there are no texts
        { "xx", "", ILLanguage::English, "en" },
    };
    for (const Case& device : cases) {
        engine::Device::Facts().language = device.language;
        engine::Device::Facts().region = device.region;
        Talvo::DeviceUtil::GetDeviceInfo();
        ILUtil::InitGameLanguage();
        EXPECT_EQ(ILUtil::CurrentLanguage(), device.expected) << device.language;
        EXPECT_EQ(engine::Texts::Language(), device.code);
    }
}

TEST_F(LanguagesTest, PicturesAndThingsHaveNamesInEveryLanguageOfTheGame)
{
    const auto read = [](const engine::Json& data, auto& goal) {
        engine::FillFromJson(goal, data.Print(), engine::JsonFlavour::Record);
    };
    LevelData night;
    const engine::Json maps = engine::Json::Parse(*engine::Assets::PackagedText("LevelConfigs/normal"));
    for (const engine::Json& map : maps["new_level_datas"].Items()) {
        if (map["map_id"].ToText() == "newyork_night") {
            read(map, night);
        }
    }
    ILData parrot;
    const std::string level = engine::test::NetworkFolder() + "/assets/release/android/find_it/hawaii_find_it.json";
    read(engine::Json::Parse(engine::Files::ReadText(level))["ILDatas"]["parrot"], parrot);

    int languages = 0;
    for (const auto& [language, code] : ILUtil::LanguageCodeMap) {
        if (language != ILLanguage::English && engine::Assets::PackagedText(std::string("texts/") + code)) {
            ILUtil::ChangeLanguage(language);
            EXPECT_NE(night.GetLevelName(), "New York by Night") << code;
            EXPECT_NE(parrot.GetData(), "Parrot") << code;
            ++languages;
        }
    }
    EXPECT_EQ(languages, 27);
}

/// What a language lacks would be shown in English.
TEST_F(LanguagesTest, EveryTextIsTranslated)
{
    const auto textsOf = [](const std::string& code) {
        return engine::Json::Parse(engine::Assets::PackagedText("texts/" + code).value_or("{}"));
    };
    const auto replacedIn = [](const engine::Json& text) { // by what the game knows: {0}, {price}, #0#, #0/0#
        static const std::regex part(R"(\{[\w ]+\}|#[0/]+#|200)");
        const std::string whole = text.ToText();
        return std::set<std::string>(std::sregex_token_iterator(whole.begin(), whole.end(), part), {});
    };
    const engine::Json english = textsOf("en");
    ASSERT_FALSE(english.Fields().empty());
    for (const auto& [language, code] : ILUtil::LanguageCodeMap) {
        const engine::Json own = textsOf(code);
        for (const auto& [key, text] : english.Fields()) {
            if (!own.Fields().empty() && !key.starts_with("showcase.")) { // that is for who builds the game
                EXPECT_NE(own.Find(key), nullptr) << code << " lacks " << key;
                EXPECT_EQ(replacedIn(own[key]), replacedIn(text)) << code << ": " << key;
            }
        }
    }
}

TEST_F(LanguagesTest, NamesOfLevelFilesFollowTheLanguage)
{
    ILData name;
    name.en = "Key";
    name.de = "Schlüssel";
    name.ar = "مفتاح";
    const auto in = [&](ILLanguage language) {
        ILUtil::ChangeLanguage(language);
        return name.GetData();
    };
    EXPECT_EQ(in(ILLanguage::German), "Schlüssel");
    EXPECT_EQ(in(ILLanguage::Japanese), "Key") << "has no name";
    EXPECT_EQ(in(ILLanguage::Tagalog), "Key") << "has no place in the files";
    EXPECT_EQ(in(ILLanguage::Arabic), "حاتفم") << "in drawing order";
    name.ar.clear();
    EXPECT_EQ(in(ILLanguage::Arabic), "Key") << "as it is";
    EXPECT_EQ(ILData::ReverseCharacter("a鍵🔑b"), "b🔑鍵a") << "whole letters";
}
