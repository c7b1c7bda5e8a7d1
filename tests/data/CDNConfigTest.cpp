#include "data/CDNConfig.h"

#include "engine/types/Failure.h"

#include <gtest/gtest.h>

using namespace vistoro;

TEST(CDNConfigTest, AddressesMoveToTheHostThatIsAsked)
{
    CDNConfig hosts;
    hosts.main = "https://main/";
    hosts.fallback = "https://other/";
    hosts.replace = { "https://old/", "https://other/", "https://main/" };
    const struct {
        const char *url, *main, *fallback;
    } cases[] = {
        { "https://main/a/m1.bundle?generation=7&v=2", "https://main/a/m1.bundle?generation=7",
            "https://other/a/m1.bundle" },
        { "https://old/a%2Fb c", "https://main/a/b%20c", "https://other/a/b%20c" },
        { "https://main/a?v=1&generation=7&Generation=8&generation&generation=9?generation=10",
            "https://main/a?generation=7&generation=9", "https://other/a" },
        { "https://main/a?", "https://main/a", "https://other/a" },
        { "https://unknown/a", "https://main/https://unknown/a", "https://other/https://unknown/a" },
    };
    for (const auto& each : cases) {
        EXPECT_EQ(hosts.GetUrl(each.url, false), each.main);
        EXPECT_EQ(hosts.GetUrl(each.url, true), each.fallback);
    }
    hosts.fallback.clear();
    EXPECT_EQ(hosts.GetUrl("https://main/a?generation=7", true), "https://main/a?generation=7");
    hosts.main.clear();
    EXPECT_THROW(hosts.GetUrl("https://main/a", false), engine::InvalidOperation);
}
