#include "contentpack/Movements.h"

#include "contentpack/Cache.h"

#include <gtest/gtest.h>

#include <cstdlib>

namespace contentpack {
namespace {

namespace fs = std::filesystem;
using engine::Json;
using engine::Vector2;

/// A place where flags swing in step, and birds fly half a unit to the right.
class MovementsTest : public ::testing::Test {
protected:
    MovementsTest()
    {
        std::string pattern = (fs::temp_directory_path() / "vistoro-moves-XXXXXX").string();
        folder = mkdtemp(pattern.data());
        Write("isle/place.json", R"({ "movingTogether": [["boat"], ["kite", "flag"]] })");
        Write("shared/moves/fly.json",
            R"({ "type": "AnimationClip", "tracks": [ { "value": "Position", "keys": [[0, 0, 0], [1, 0.5, 0]] } ] })");
    }
    ~MovementsTest() override { fs::remove_all(folder); }

    void Write(const fs::path& name, std::string_view text) const
    {
        fs::create_directories((folder / name).parent_path());
        WriteFile(folder / name, { reinterpret_cast<const std::uint8_t*>(text.data()), text.size() });
    }
    Movements Make() const { return Movements(PlaceSources(folder / "isle")); }

    fs::path folder;
};

TEST_F(MovementsTest, OnlyWhatKeepsNearItsCellIsHiddenWithIt)
{
    const Movements movements = Make();
    const struct {
        Vector2 middle, size;
        bool stays;
    } cases[] = {
        { { 2.5F, 2.5F }, { 5, 7 }, true }, { { 2.5F, 2.5F }, { 5, 7.2F }, false }, // too high
        { { 4.9F, 2.5F }, { 1, 1 }, true }, // flies to 5.9
        { { 4.9F, 2.5F }, { 1.4F, 1 }, false }, // flies to 6.1
        { { 5.1F, 2.5F }, { 2, 1 }, true }, // the next cell
    };
    for (const auto& [middle, size, stays] : cases) {
        EXPECT_EQ(movements.StaysInItsCell("fly", middle, size), stays) << middle.x << " " << size.x << " " << size.y;
    }
}

TEST_F(MovementsTest, AGroupKeepsOneRhythmAndAllOthersTheirOwn)
{
    const Movements movements = Make();
    const auto speed = [&](const char* name, float x) {
        const Json object = movements.Object(name, { x, 1 }, "fly", Json::Object());
        return object["components"].Items()[0]["states"].Items()[0]["speed"].ToNumber();
    };
    EXPECT_EQ(speed("flag", 1), speed("flag", 30));
    EXPECT_EQ(speed("flag", 1), speed("kite", 7));
    EXPECT_NE(speed("bird", 1), speed("bird", 30));
}

} // namespace
} // namespace contentpack
