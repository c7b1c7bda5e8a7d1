#include "engine/app/Clock.h"
#include "engine/json/JsonConvert.h"

#include <gtest/gtest.h>

#include <cmath>
#include <limits>

using namespace std::string_literals;

namespace engine {
namespace {

enum class Fruit { None = -1, Apple, Pear = 5 };

struct Seed {
    int size = 3;
    std::string name = "seed";
    static void Describe(Type<Seed>& type)
    {
        type.Field("size", &Seed::size);
        type.Field("name", &Seed::name);
    }
    bool operator==(const Seed&) const = default;
};

struct Base {
    int first = 1;
    static void Describe(Type<Base>& type) { type.Field("first", &Base::first); }
};

struct Everything : Base {
    bool flag = true;
    std::int64_t large = 0;
    std::uint64_t huge = 0;
    float decimal = 2;
    double exact = 0;
    std::string text = "built in";
    std::optional<std::string> maybeText;
    std::optional<Seed> maybeSeed;
    Seed seed;
    Fruit fruit = Fruit::Pear;
    std::vector<int> numbers { 1, 2 };
    std::vector<Seed> seeds;
    OrderedMap<Fruit, int> byFruit;
    OrderedSet<std::string> names;
    Vector3 place;
    int shown = 7; // behind a property
    int secret = 8;
    int marked = 9;
    int leftOut = 10;

    int Shown() const { return shown; }
    void SetShown(int value) { shown = value; }
    int Sum() const { return shown + secret; }

    static void Describe(Type<Everything>& type)
    {
        type.Base<Base>();
        type.Field("flag", &Everything::flag);
        type.Field("large", &Everything::large);
        type.Field("huge", &Everything::huge);
        type.Field("decimal", &Everything::decimal);
        type.Field("exact", &Everything::exact);
        type.Field("text", &Everything::text);
        type.Field("maybeText", &Everything::maybeText);
        type.Field("maybeSeed", &Everything::maybeSeed);
        type.Field("seed", &Everything::seed);
        type.Field("fruit", &Everything::fruit);
        type.Field("numbers", &Everything::numbers);
        type.Field("seeds", &Everything::seeds);
        type.Field("byFruit", &Everything::byFruit);
        type.Field("names", &Everything::names);
        type.Field("place", &Everything::place);
        type.Property("Shown", &Everything::Shown, &Everything::SetShown);
        type.Property("Sum", &Everything::Sum);
        type.Field("secret", &Everything::secret).Private();
        type.Field("marked", &Everything::marked).SetByData();
        type.Field("leftOut", &Everything::leftOut).NotInJson();
    }
};

template <class T> T Read(std::string_view text)
{
    return FromJson<T>(text, JsonFlavour::Record);
}

TEST(JsonTest, RecordFlavour)
{
    Everything all;
    all.large = std::numeric_limits<std::int64_t>::min();
    all.huge = std::numeric_limits<std::uint64_t>::max();
    all.exact = 0.1;
    all.byFruit = { { Fruit::Pear, 2 }, { Fruit::Apple, 1 } };
    all.names = { "b", "a" };
    all.place = { 1, 2.5f, 0.1f };
    const std::string text = ToJson(all, JsonFlavour::Record);
    EXPECT_EQ(text,
        R"({"first":1,"flag":true,"large":-9223372036854775808,"huge":18446744073709551615,"decimal":2.0,)"
        R"("exact":0.1,"text":"built in","maybeText":null,"maybeSeed":null,"seed":{"size":3,"name":"seed"},)"
        R"("fruit":5,"numbers":[1,2],"seeds":[],"byFruit":{"Pear":2,"Apple":1},"names":["b","a"],)"
        R"("place":{"x":1.0,"y":2.5,"z":0.1},"Shown":7,"Sum":15})");
    EXPECT_EQ(ToJson(Read<Everything>(text), JsonFlavour::Record), text);
}

TEST(JsonTest, CompactFlavour)
{
    Everything all;
    all.byFruit = { { Fruit::Pear, 2 } };
    const std::string text = ToJson(all, JsonFlavour::Compact);
    EXPECT_EQ(text,
        R"({"first":1,"flag":true,"large":0,"huge":0,"decimal":2.0,"exact":0.0,"text":"built in","maybeText":"",)"
        R"("maybeSeed":{"size":3,"name":"seed"},"seed":{"size":3,"name":"seed"},"fruit":5,"numbers":[1,2],)"
        R"("seeds":[],"place":{"x":0.0,"y":0.0,"z":0.0},"marked":9})");
    FillFromJson(all, R"({"byFruit":{"Apple":1},"marked":1,"secret":1,"Shown":1,"leftOut":1})", JsonFlavour::Compact);
    EXPECT_TRUE(all.byFruit.Contains(Fruit::Pear));
    EXPECT_EQ(all.marked, 1);
    EXPECT_EQ(all.secret + all.shown + all.leftOut, 25);
}

TEST(JsonTest, IndentsByTwo)
{
    EXPECT_EQ(Json::Parse(R"({"a":[1,{"b":null}],"c":{},"d":[]})").Print(true),
        "{\n  \"a\": [\n    1,\n    {\n      \"b\": null\n    }\n  ],\n  \"c\": {},\n  \"d\": []\n}");
}

TEST(JsonTest, ReadsGenerously)
{
    const auto all = Read<Everything>(R"({"unknown":[{}],"flag":0,"large":true,"decimal":3,"text":null,"fruit":"Apple",
        "numbers":[7.9,-7.9],"byFruit":{"5":1,"Apple":2},"names":["a","b","a"],"seed":{"size":4},"secret":1,"Sum":1,
        "maybeSeed":{"size":5},"place":{"x":null,"y":1}})");
    EXPECT_FALSE(all.flag);
    EXPECT_EQ(all.large, 1);
    EXPECT_EQ(all.decimal, 3);
    EXPECT_EQ(all.text, "");
    EXPECT_EQ(all.fruit, Fruit::Apple);
    EXPECT_EQ(all.numbers, (std::vector<int> { 7, -7 })); // replaced, not added to
    EXPECT_EQ(all.byFruit, (OrderedMap<Fruit, int> { { Fruit::Pear, 1 }, { Fruit::Apple, 2 } }));
    EXPECT_EQ(all.names, (OrderedSet<std::string> { "a", "b" }));
    EXPECT_EQ(all.seed, (Seed { 4, "seed" })); // what is not there stays as the constructor made it
    EXPECT_EQ(all.maybeSeed, (Seed { 5, "seed" }));
    EXPECT_EQ(all.place, (Vector3 { 0, 1, 0 }));
    EXPECT_EQ(all.secret, 8);
    EXPECT_EQ(Read<bool>("1"), true);
    EXPECT_EQ(Read<Fruit>("77"), static_cast<Fruit>(77)); // later versions may know it
}

TEST(JsonTest, BadInputIsAFormatFailure)
{
    const std::string deep(100'000, '[');
    for (const std::string_view text :
        { std::string_view(), std::string_view("{"), std::string_view("{} x"), std::string_view("[]"),
            std::string_view("\"text\""), std::string_view("{\"text\":\"\xff\"}"), std::string_view(R"({"text":[]})"),
            std::string_view(R"({"numbers":{}})"), std::string_view(R"({"numbers":[3000000000]})"),
            std::string_view(R"({"huge":-1})"), std::string_view(R"({"seed":5})"),
            std::string_view(R"({"fruit":"Cherry"})"), std::string_view(R"({"fruit":3000000000})"),
            std::string_view(R"({"large":1e30})"), std::string_view(R"({"exact":1e999})"),
            std::string_view(R"({"byFruit":{"Cherry":1}})"), std::string_view(deep) }) {
        EXPECT_THROW(Read<Everything>(text), FormatFailure) << text.substr(0, 40);
    }
}

TEST(JsonTest, DecimalsReadBackAsTheSameValue)
{
    for (const double number : { 0.1, 1.0 / 3, 1e300, 5e-324, -0.0, 123456789012345680.0, 1e21 }) {
        const std::string text = ToJson(number, JsonFlavour::Record);
        EXPECT_EQ(Read<double>(text), number) << text;
        EXPECT_NE(text.find_first_of(".e"), std::string::npos) << text;
    }
    for (const float number : { 0.1f, 16777216.0f, 1e-45f, 3.4028235e38f }) {
        EXPECT_EQ(Read<float>(ToJson(number, JsonFlavour::Record)), number);
    }
    EXPECT_EQ(ToJson(0.1f, JsonFlavour::Record), "0.1");
    Vector2 broken { NAN, 1 };
    EXPECT_EQ(Read<Vector2>(ToJson(broken, JsonFlavour::Record)), (Vector2 { 0, 1 }));
}

TEST(JsonTest, TextsSurvive)
{
    const std::string text = "\"\\/\b\n\t\x01\0 ü 图 😀"s;
    EXPECT_EQ(Read<std::string>(ToJson(text, JsonFlavour::Record)), text);
    EXPECT_EQ(Read<std::string>(ToJson(std::string("a\xff\xc3"), JsonFlavour::Record)), "a\uFFFD\uFFFD");
}

TEST(JsonTest, AFreeTreeEqualsWhatItPrints)
{
    Json tree = Json::Object();
    tree.Set("b", 1);
    tree.Set("a", std::uint64_t { 2 });
    tree.Set("b", Json::Array());
    EXPECT_EQ(tree.Print(), R"({"b":[],"a":2})");
    EXPECT_EQ(Json::Parse(tree.Print()), tree);
    EXPECT_TRUE(tree["missing"]["deeper"].IsNull());
}

class JsonDateTest : public ::testing::Test {
protected:
    JsonDateTest() { Calendar::SetZone("America/New_York"); }
    ~JsonDateTest() override { Calendar::SetZone({}); }
};

TEST_F(JsonDateTest, DatesKeepTheirMomentAndKind)
{
    using Kind = DateTime::Kind;
    const std::pair<DateTime, const char*> cases[] = {
        { DateTime(2024, 7, 1, 12, 30, 5, Kind::Utc), "\"2024-07-01T12:30:05Z\"" },
        { DateTime(2024, 7, 1, 12, 30, 5, Kind::Local), "\"2024-07-01T12:30:05-04:00\"" },
        { DateTime(2024, 1, 1, 0, 0, 0, Kind::Local).AddSeconds(0.25), "\"2024-01-01T00:00:00.25-05:00\"" },
        { DateTime(), "\"0001-01-01T00:00:00\"" },
        { DateTime().As(Kind::Utc), "\"0001-01-01T00:00:00Z\"" },
        { DateTime().As(Kind::Local), "\"0001-01-01T00:00:00+00:00\"" },
    };
    for (const auto& [time, text] : cases) {
        EXPECT_EQ(ToJson(time, JsonFlavour::Record), text);
        const auto read = Read<DateTime>(text);
        EXPECT_EQ(read, time) << text;
        EXPECT_TRUE(time.IsNone() || read.GetKind() == time.GetKind()) << text;
    }
}

TEST_F(JsonDateTest, WithoutAZoneATimeIsLocal)
{
    const auto local = Read<DateTime>("\"2024-07-01T08:00:00\"");
    EXPECT_EQ(Calendar::ToUtc(local), DateTime(2024, 7, 1, 12));
    EXPECT_EQ(Calendar::ToLocal(local), local);
    EXPECT_EQ(Calendar::ToUtc(Read<DateTime>("\"2024-07-01T08:00:00+02:00\"")), DateTime(2024, 7, 1, 6));
    EXPECT_EQ(Read<DateTime>("\"2024-07-01\""), DateTime(2024, 7, 1));
    for (const char* text :
        { "\"soon\"", "\"2024-02-30\"", "\"2024-07-01T25:00:00\"", "\"2024-07-01T08:00:00 x\"", "5" }) {
        EXPECT_THROW(Read<DateTime>(text), FormatFailure) << text;
    }
}

} // namespace
} // namespace engine
