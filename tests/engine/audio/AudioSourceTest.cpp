#include "support/TestApp.h"

#include "engine/app/Clock.h"
#include "engine/audio/AudioSource.h"
#include "engine/types/Type.h"

namespace engine {
namespace {

/// A WAV file: 8 bits, one channel, 8000 samples a second.
std::vector<std::uint8_t> Silence(int samples)
{
    std::string file;
    const auto text = [&](std::string_view mark) { file += mark; };
    const auto number = [&](std::uint32_t value, int size) {
        for (int i = 0; i < size; ++i) {
            file += static_cast<char>(value >> 8 * i & 0xff);
        }
    };
    text("RIFF"), number(36 + samples, 4), text("WAVEfmt ");
    number(16, 4), number(1, 2), number(1, 2), number(8000, 4), number(8000, 4), number(1, 2), number(8, 2);
    text("data"), number(samples, 4);
    file.append(samples, '\x80');
    return { file.begin(), file.end() };
}

class AudioSourceTest : public test::AppTest {
protected:
    AudioSourceTest()
        : object(Object::Create("radio")),
          source(object->AddComponent<AudioSource>()),
          sound(Sound::FromFile(Silence(8000), "second")),
          half(Sound::FromFile(Silence(4000), "half"))
    {
    }

    Ref<Object> object;
    Ref<AudioSource> source;
    Ref<Sound> sound, half;
};

TEST_F(AudioSourceTest, KeepsTimeWithoutADevice)
{
    source->SetClip(sound);
    EXPECT_FALSE(source->IsPlaying()); // setting does not play
    source->Play();
    Clock::SetScale(0); // sound does not follow the game's pace
    Step(1, 0.9);
    EXPECT_TRUE(source->IsPlaying());
    source->Play(); // from the beginning
    Step(1, 0.9);
    EXPECT_TRUE(source->IsPlaying());
    Step(1, 0.2);
    EXPECT_FALSE(source->IsPlaying());
    EXPECT_EQ(source->Clip()->Name(), "second");

    source->SetLoops(true);
    source->Play();
    Step(1, 100);
    EXPECT_TRUE(source->IsPlaying());
    source->SetClip(half);
    EXPECT_FALSE(source->IsPlaying());
}

TEST_F(AudioSourceTest, FallsSilentWithItsObject)
{
    source->SetClip(sound);
    source->Play();
    ASSERT_TRUE(source->IsPlaying());
    object->SetActive(false);
    object->SetActive(true);
    EXPECT_FALSE(source->IsPlaying());
    source->SetEnabled(false);
    source->Play();
    EXPECT_FALSE(source->IsPlaying());
    source->SetEnabled(true);
    source->Play();
    ASSERT_TRUE(source->IsPlaying());
    DestroyAsset(sound);
    EXPECT_FALSE(source->IsPlaying());
    source->Play();
    EXPECT_FALSE(source->IsPlaying());
}

TEST_F(AudioSourceTest, DamagedFilesCostOneLineAtEveryLength)
{
    const std::vector<std::uint8_t> file = Silence(10);
    for (std::size_t length = 0; length <= 44; ++length) {
        const Ref<Sound> cut = Sound::FromFile(std::span(file).first(length), "cut");
        EXPECT_EQ(cut->Length(), 0);
        EXPECT_EQ(TakeComplaints().size(), 1u) << length;
        source->SetClip(cut);
        source->Play();
        EXPECT_FALSE(source->IsPlaying());
    }
}

/// With a device that swallows all sound.
TEST_F(AudioSourceTest, PlaysThroughADevice)
{
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    setenv("SDL_VIDEODRIVER", "dummy", 1);
    AppOptions options = app->Options();
    options.hasWindow = true;
    Run(std::move(options));

    source = Object::Create("radio")->AddComponent<AudioSource>();
    source->SetClip(Sound::FromFile(Silence(8000), "second"));
    source->Play(); // before its samples are ready
    source->SetVolume(0.5f);
    Step(30);
    for (int i = 0; i < 100; ++i) { // more voices than the device has
        const Ref<AudioSource> other = Object::Create("other")->AddComponent<AudioSource>();
        other->SetClip(source->Clip());
        other->Play();
    }
    Step();
    DestroyAsset(source->Clip());
    Step();
    EXPECT_FALSE(source->IsPlaying());

    Sound::FromFile(Silence(800000), "music"); // still being unpacked when the program ends
}

} // namespace
} // namespace engine
