#include "engine/types/Failure.h"
#include "engine/types/NumberText.h"
#include "engine/types/OrderedMap.h"
#include "engine/types/Type.h"

#include <gtest/gtest.h>

#include <string>

namespace engine {
namespace {

struct Key : Attribute {
    explicit Key(std::string text) : text(std::move(text)) { }
    std::string text;
};

struct Animal {
    static void Describe(Type<Animal>& type)
    {
        type.Attribute(Key("animal"));
        type.Operation("Feed", &Animal::Feed);
    }
    virtual ~Animal() = default;
    virtual void Move() = 0;
    void Feed() { ++meals; }
    int meals = 0;
};
struct Other {
    int padding = 1; // so that the two parts of a bird lie at different places
};
struct Bird : Other, Animal {
    static void Describe(Type<Bird>& type) { type.Base<Animal>(); }
    void Move() override { }
};
struct Owl : Bird {
    static void Describe(Type<Owl>& type)
    {
        type.Base<Bird>();
        type.Attribute(Key("owl"));
    }
};
struct Stone {
    static void Describe(Type<Stone>&) { }
};

TEST(TypeInfoTest, FindsClassesInOrderOfRegistration)
{
    TypeRegistry::Register<Stone>();
    TypeRegistry::Register<Owl>();
    TypeRegistry::Register<Bird>();
    TypeRegistry::Register<Animal>();
    TypeRegistry::Register<Owl>();
    using Types = std::vector<const TypeInfo*>;
    EXPECT_EQ(TypeRegistry::WithAttribute<Key>(), (Types { &TypeOf<Owl>(), &TypeOf<Bird>(), &TypeOf<Animal>() }));
    EXPECT_EQ(TypeRegistry::SubclassesOf(TypeOf<Animal>()), Types { &TypeOf<Bird>() });
    EXPECT_EQ(TypeOf<Owl>().FindAttribute<Key>()->text, "owl");
    EXPECT_EQ(TypeOf<Bird>().FindAttribute<Key>()->text, "animal"); // its base's
    EXPECT_EQ(TypeRegistry::Find("Stone"), &TypeOf<Stone>());
    EXPECT_EQ(TypeRegistry::Find(TypeOf<Stone>().FullName()), &TypeOf<Stone>());
    EXPECT_EQ(TypeRegistry::Find("Ston"), nullptr);
    EXPECT_TRUE(TypeOf<Animal>().IsAbstract());
}

TEST(TypeInfoTest, CallsOperationsOfABase)
{
    Owl owl;
    EXPECT_TRUE(TypeOf<Owl>().CallOperation(&owl, "Feed"));
    EXPECT_FALSE(TypeOf<Owl>().CallOperation(&owl, "Fly"));
    EXPECT_EQ(owl.meals, 1);
}

TEST(OrderedMapTest, KeepsTheOrderThroughChanges)
{
    OrderedMap<std::string, int> map { { "z", 1 }, { "a", 2 }, { "m", 3 } };
    map.Set("z", 4); // where it stands
    map["b"] = 5;
    EXPECT_TRUE(map.Remove("a"));
    EXPECT_FALSE(map.Remove("a"));
    map.Set("a", 6);
    std::string order;
    for (const auto& [key, value] : map) {
        order += key + std::to_string(value);
        EXPECT_EQ(map.At(key), value);
    }
    EXPECT_EQ(order, "z4m3b5a6");
    EXPECT_THROW(map.At("x"), KeyNotFound);
    auto copy = map;
    copy.Remove("z");
    EXPECT_TRUE(map.Contains("z"));
}

TEST(NumberTextTest, HasAtMostSevenDigits)
{
    const std::pair<float, const char*> cases[] = { { 0, "0" }, { 2, "2" }, { -1.25f, "-1.25" }, { 0.1f, "0.1" },
        { 1.0f / 3, "0.3333333" }, { 123.456789f, "123.4568" }, { 0.0001f, "0.0001" }, { 0.00001f, "1E-05" },
        { 1234567, "1234567" }, { 12345678, "1.234568E+07" } };
    for (const auto& [number, text] : cases) {
        EXPECT_EQ(NumberText(number), text);
    }
}

} // namespace
} // namespace engine
