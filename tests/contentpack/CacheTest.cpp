#include "contentpack/Cache.h"

#include <gtest/gtest.h>

#include <cstdlib>

namespace contentpack {
namespace {

namespace fs = std::filesystem;

TEST(CacheTest, FilesAreWrittenOnlyWhenTheirContentIsNew)
{
    std::string pattern = (fs::temp_directory_path() / "vistoro-cache-XXXXXX").string();
    const fs::path folder = mkdtemp(pattern.data()), copy = folder / "copy", link = folder / "link";
    const Cache cache(folder / "cache");
    const Bytes first { 1, 2, 3 }, second { 1, 2, 4 };
    const auto publish = [&](const Bytes& bytes) {
        const fs::path made = cache.File(Key("test").Add(bytes), [&] { return bytes; });
        UpdateFile(copy, bytes);
        LinkFile(made, link);
    };

    publish(first);
    const fs::file_time_type old = fs::file_time_type::clock::now() - std::chrono::hours(1);
    fs::last_write_time(copy, old);
    publish(first); // the cache has touched its file since
    EXPECT_EQ(fs::last_write_time(copy), old);
    EXPECT_EQ(fs::hard_link_count(link), 2u);

    publish(second);
    EXPECT_EQ(ReadFile(copy), second);
    EXPECT_EQ(ReadFile(link), second);
    EXPECT_EQ(cache.Get(Key("test").Add(first), [] { return Bytes(); }), first);
    fs::remove_all(folder);
}

} // namespace
} // namespace contentpack
