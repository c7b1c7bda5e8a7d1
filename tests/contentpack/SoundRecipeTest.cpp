#include "contentpack/SoundRecipe.h"
#include "contentpack/Loudness.h"
#include "support/TestApp.h"

#include "engine/audio/Sound.h"
#include "engine/json/Json.h"
#include "engine/types/Failure.h"

#include <cmath>
#include <numbers>

namespace contentpack {
namespace {

class SoundRecipeTest : public engine::test::AppTest { };

SoundSamples Cook(std::string_view recipe)
{
    return CookSound(engine::Json::Parse(recipe));
}

/// How strongly a mono sound rings at this frequency.
double StrengthAt(const SoundSamples& sound, double frequency)
{
    double x = 0, y = 0;
    for (std::size_t i = 0; i < sound.Frames(); ++i) {
        const double angle = 2 * std::numbers::pi * frequency * i / sound.rate;
        x += sound.data[i] * std::cos(angle);
        y += sound.data[i] * std::sin(angle);
    }
    return std::hypot(x, y);
}

TEST_F(SoundRecipeTest, InstrumentsAreInTune)
{
    for (const std::string instrument : { "pluck", "marimba", "kalimba", "glockenspiel", "flute", "triangle" }) {
        const SoundSamples a = Cook(R"({ "layers": [ { "sound": ")" + instrument + R"(", "notes": "A4" } ] })");
        EXPECT_GT(StrengthAt(a, 440), 2 * StrengthAt(a, 440 * 1.01)) << instrument;
        EXPECT_GT(StrengthAt(a, 440), 2 * StrengthAt(a, 440 / 1.01)) << instrument;
    }
}

TEST_F(SoundRecipeTest, SoundsMatchInLoudnessAndDoNotClick)
{
    for (const std::string layer : { R"({ "sound": "saw", "notes": "C3:0.5" })",
             R"({ "sound": "noise", "volume": 9, "notes": "C4:0.5" })", R"({ "sound": "bell", "notes": "C6+E6" })" }) {
        const SoundSamples sound = Cook(R"({ "loudness": -20, "layers": [ )" + layer + " ] }");
        EXPECT_NEAR(LoudnessOf(sound), -20, 0.2) << layer;
        EXPECT_LT(std::abs(sound.data.front()), 0.001) << layer;
        EXPECT_LT(std::abs(sound.data.back()), 0.001) << layer;
    }
}

TEST_F(SoundRecipeTest, ALoopIsHeardWithoutASeam)
{
    // Two beats of a second; the note begins in the second one and rings into the first.
    const SoundSamples loop = Cook(R"({ "tempo": 60, "loopBeats": 2, "layers": [
        { "sound": "glockenspiel", "notes": "_:1.5 A4", "room": 0.5 } ] })");
    EXPECT_EQ(loop.Frames(), 2u * loop.rate);
    float largest = 0;
    for (std::size_t i = 1; i < loop.Frames(); ++i) {
        largest = std::max(largest, std::abs(loop.data[i] - loop.data[i - 1]));
    }
    EXPECT_GT(std::abs(loop.data.front()) + std::abs(loop.data[100]), 0);
    EXPECT_LE(std::abs(loop.data.front() - loop.data.back()), largest);
}

TEST_F(SoundRecipeTest, TheFileIsOneThatTheEngineReads)
{
    const std::string recipe = R"({ "stereo": true, "layers": [ { "notes": "C4:0.5 E4" } ] })";
    const std::vector<std::uint8_t> file = MakeSoundFile(recipe);
    const engine::Ref<engine::Sound> sound = engine::Sound::FromFile(file, "two notes");
    const SoundSamples samples = Cook(recipe);
    EXPECT_NEAR(sound->Length(), static_cast<double>(samples.Frames()) / samples.rate, 1e-4);
    EXPECT_EQ(file, MakeSoundFile(recipe)); // the same in every build
}

TEST_F(SoundRecipeTest, MistakesAreFailures)
{
    for (const char* recipe : { R"({ "tempi": 60 })", R"({ "layers": [ { "sound": "trombone" } ] })",
             R"({ "layers": [ { "volumes": 1 } ] })", R"({ "layers": [ { "notes": "H4" } ] })",
             R"({ "layers": [ { "notes": "C4:x" } ] })", R"({ "layers": [ { "notes": "C" } ] })" }) {
        EXPECT_THROW(Cook(recipe), engine::FormatFailure) << recipe;
    }
}

} // namespace
} // namespace contentpack
