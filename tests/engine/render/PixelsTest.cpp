#include "support/Picture.h"
#include "support/TestApp.h"

#include "engine/render/DevicePixels.h"
#include "engine/render/PackedPixels.h"

namespace engine {
namespace {

using namespace test;
using Bytes = std::vector<std::uint8_t>;

class PixelsTest : public AppTest { };

TEST_F(PixelsTest, PngKeepsEverythingAndJpegTheLook)
{
    Pixels picture = Plain(Red, 30, 20, 100);
    const Pixels png = Pixels::Decode(picture.EncodePng(), "a.png");
    EXPECT_EQ(png.width, 30);
    EXPECT_EQ(png.rgba, picture.rgba);
    EXPECT_EQ(Pixels::Decode(PackedPixels::Pack(picture), "a.pixels").rgba, picture.rgba);
    const Pixels jpeg = Pixels::Decode(Plain(Red, 30, 20).EncodeJpeg(90), "a.jpg");
    EXPECT_EQ(jpeg.height, 20);
    EXPECT_NEAR(ToneAt(jpeg, 15, 10).r, 255, 3);
    EXPECT_NEAR(ToneAt(jpeg, 15, 10).g, 0, 3);
    EXPECT_TRUE(Pixels().EncodePng().empty());
}

TEST_F(PixelsTest, CutOffFilesGiveOneErrorLineEach)
{
    const Pixels picture = Plain(Green, 9, 9);
    for (const Bytes& file : { picture.EncodePng(), picture.EncodeJpeg(80), PackedPixels::Pack(picture) }) {
        // A PNG without its last, empty part still holds the whole picture.
        const std::size_t needed = file.size() - (file[0] == 0x89 ? 16 : 0);
        for (std::size_t length = 0; length < needed; length += 7) {
            EXPECT_TRUE(Pixels::Decode(std::span(file).first(length), "cut").IsEmpty()) << length;
            const std::vector<std::string> complaints = TakeComplaints();
            ASSERT_EQ(complaints.size(), 1u) << length;
            EXPECT_NE(complaints[0].find("'cut'"), std::string::npos);
        }
    }
}

TEST_F(PixelsTest, HugeOnesAreRefusedBeforeMemoryIsTaken)
{
    Bytes file = Plain(Green, 9, 9).EncodePng();
    file[16] = 0x7f; // a width of two thousand million pixels
    EXPECT_TRUE(Pixels::Decode(file, "huge").IsEmpty());
    EXPECT_EQ(TakeComplaints().size(), 1u);
}

TEST_F(PixelsTest, SmallerCopiesKeepColoursAndPlaces)
{
    Pixels picture = Plain(Red, 45, 3);
    for (std::size_t i = 0; i < picture.rgba.size(); i += 4) {
        if (i / 4 % 45 >= 22) { // the right half is white that nobody sees
            std::fill_n(&picture.rgba[i], 3, 255);
            picture.rgba[i + 3] = 0;
        }
    }
    const DevicePixels pixels(picture);
    const std::vector<Pixels>& levels = pixels.Levels();
    ASSERT_EQ(levels.size(), 4u);
    for (std::size_t i = 1; i < levels.size(); ++i) {
        const int width = 45 >> i;
        EXPECT_EQ(levels[i].width, width);
        EXPECT_EQ(levels[i].height, 1);
        EXPECT_EQ(ToneAt(levels[i], width / 4, 0), Red) << i;
        EXPECT_EQ(ToneAt(levels[i], width * 3 / 4, 0), Black) << i;
    }
    EXPECT_EQ(DevicePixels(Plain(Red, 1, 1)).Levels().size(), 1u);
    EXPECT_TRUE(DevicePixels(Pixels()).IsEmpty());
}

TEST_F(PixelsTest, TexturesOfDamagedFilesAreEmpty)
{
    const Bytes noImage { 1, 2, 3 };
    const Ref<Texture> texture = Texture::FromFile(noImage, "broken.png");
    EXPECT_TRUE(texture);
    EXPECT_EQ(texture->Width(), 0);
    EXPECT_TRUE(texture->Read().IsEmpty());
    EXPECT_EQ(TakeComplaints().size(), 1u);
}

} // namespace
} // namespace engine
