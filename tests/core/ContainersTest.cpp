#include "core/ListUtil.h"
#include "core/MyRect.h"
#include "core/OrderedDictionary.h"

#include <gtest/gtest.h>

#include <string>

namespace vistoro {
namespace {

using Dictionary = OrderedDictionary<std::string, int>;

TEST(OrderedDictionaryTest, KeepsOrderAndPlacesThroughChanges)
{
    Dictionary dictionary;
    dictionary.Add("a", 1);
    dictionary.Add("b", 2);
    dictionary.Add("c", 3);
    EXPECT_TRUE(dictionary.Remove("b"));
    EXPECT_FALSE(dictionary.Remove("b"));
    dictionary.Add("d", 4);
    EXPECT_EQ(dictionary.Keys(), (std::vector<std::string> { "a", "c", "d" }));
    EXPECT_EQ(dictionary.IndexOf("d"), 2);

    dictionary.Insert(0, "x", 0);
    EXPECT_EQ(dictionary.IndexOf("c"), 2);
    dictionary.Set("a", 9); // stays where it is
    EXPECT_EQ(dictionary.Values(), (std::vector<int> { 0, 9, 3, 4 }));
    dictionary.SetPair(1, "y", 7);
    EXPECT_EQ(dictionary.IndexOf("a"), -1);
    EXPECT_EQ(dictionary.IndexOf("y"), 1);

    EXPECT_THROW(dictionary.Insert(5, "z", 1), engine::ArgumentOutOfRange);
    EXPECT_THROW(dictionary.Add("x", 1), engine::ArgumentFailure);
    EXPECT_THROW(dictionary.SetPair(0, "y", 1), engine::ArgumentFailure);
    EXPECT_THROW(dictionary.Get("missing"), engine::KeyNotFound);
    EXPECT_EQ(dictionary.Count(), 4);
}

TEST(OrderedDictionaryTest, ReportsChangesDuringAWalk)
{
    Dictionary dictionary;
    dictionary.Add("a", 1);
    dictionary.Add("b", 2);
    EXPECT_THROW(
        {
            for (const auto& [key, value] : dictionary) {
                dictionary.Set(key + "2", value);
            }
        },
        engine::InvalidOperation);
    for (const auto& [key, value] : dictionary) {
        dictionary.Set(key, value + 1); // values may change
    }
    EXPECT_EQ(dictionary.Get("a"), 2);
}

TEST(MyRectTest, EdgesAreOutside)
{
    const MyRect rect({ 0, 0 }, 4, 2);
    EXPECT_TRUE(rect.Contains({ 1.9f, 0.9f }));
    EXPECT_FALSE(rect.Contains({ 2, 0 }));
    EXPECT_FALSE(rect.Include(MyRect({ 4, 0 }, 4, 2)));
    EXPECT_TRUE(rect.Include(MyRect({ 3.99f, 0 }, 4, 2)));
    EXPECT_FALSE(rect.IncludeAll(rect));
    EXPECT_TRUE(rect.IncludeCircle2({ -3, 0.5f }, 1));
    EXPECT_FALSE(rect.IncludeCircle2({ -3, 2 }, 1.4f));
    EXPECT_FALSE(MyRect::FromLeftBottomRightTop({ 1, 1 }, { -1, -1 }).Contains({ 0, 0 }));

    const MyRect both[] = { rect, MyRect({ 5, 5 }, 2, 2) };
    EXPECT_EQ(MyRect::AddMyRect(both), MyRect::FromLeftBottomRightTop({ -2, -1 }, { 6, 6 }));
    EXPECT_THROW(MyRect::AddMyRect({}), engine::ArgumentFailure);
}

} // namespace
} // namespace vistoro
