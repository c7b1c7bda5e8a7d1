/*
 * Unpacks sound files on worker threads and plays them as numbered voices on the channels of
 * SDL_mixer. `Unpack` returns samples that are still empty; a worker fills them and posts a call
 * to the main thread, which begins the voices already waiting and marks the samples ready. Voices
 * asked for later begin at once. Workers touch the device under its lock, while the voice list is
 * left to the main thread.
 */
#include "engine/audio/Mixer.h"

#include "engine/app/App.h"
#include "engine/app/Log.h"
#include "engine/async/MainThread.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <mutex>
#include <utility>
#include <vector>

namespace engine {

struct Samples {
    ~Samples() { Mix_FreeChunk(chunk); } // whoever still plays it falls silent first

    bool isReady = false; ///< with or without success; for the main thread
    Mix_Chunk* chunk = nullptr;
};

namespace {

constexpr int ChannelCount = 32;

/// Workers that unpack share it with the main thread, which closes it at the end.
struct Device {
    // Held while a file is unpacked and while the device closes, so that neither happens during
    // the other.
    std::mutex inUse;
    bool isOpen = false;

    void Open()
    {
        if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0) {
            Log::Info(std::string("No sound: ") + SDL_GetError());
            return;
        }
        constexpr int Rate = 44100, StereoChannels = 2, BufferFrames = 1024;
        if (Mix_OpenAudio(Rate, AUDIO_S16SYS, StereoChannels, BufferFrames) != 0) {
            Log::Info(std::string("No sound: ") + Mix_GetError());
            // `Close` does nothing for a device that never opened, so the subsystem is given back
            // here.
            SDL_QuitSubSystem(SDL_INIT_AUDIO);
            return;
        }
        Mix_Init(MIX_INIT_OGG);
        Mix_AllocateChannels(ChannelCount);
        isOpen = true;
    }
    void Close()
    {
        const std::lock_guard lock(inUse);
        if (std::exchange(isOpen, false)) {
            Mix_CloseAudio();
            Mix_Quit();
            SDL_QuitSubSystem(SDL_INIT_AUDIO);
        }
    }
};

struct Voice {
    int number = 0;
    int channel = -1; ///< -1: still waits for its samples
    // Weak, so that a voice doesn't keep its sound loaded; `ForgetEnded` drops it once the samples
    // are gone.
    std::weak_ptr<Samples> samples;
    float volume = 1;
    bool loops = false;
};

struct MixerState {
    MixerState()
    {
        if (App::Current().Options().hasWindow) {
            device->Open();
        }
    }
    ~MixerState() { device->Close(); }

    // Shared with the jobs of `Unpack`: one that outlives this state can still take the lock and
    // see that the device is closed.
    std::shared_ptr<Device> device = std::make_shared<Device>();
    std::vector<Voice> voices;
    int lastNumber = 0;
};

int DeviceVolume(float volume)
{
    // SDL_mixer counts volume from 0 to 128, so 0.5 becomes 64.
    return static_cast<int>(std::lround(volume * MIX_MAX_VOLUME));
}

/// A sound that stops at full strength clicks. So the last piece that the device takes of it fades
/// away, and after that it is silent until its channel is free again.
void Hush(int channel)
{
    static std::array<bool, ChannelCount> isSilent;
    // An earlier sound on this channel may have left the flag set, which would cut this one off
    // without a fade.
    isSilent.at(static_cast<std::size_t>(channel)) = false;
    const auto fade = [](int number, void* stream, int bytes, void*) {
        const std::span samples(static_cast<std::int16_t*>(stream), static_cast<std::size_t>(bytes) / 2);
        bool& wasFaded = isSilent.at(static_cast<std::size_t>(number));
        const auto count = static_cast<float>(samples.size());
        for (std::size_t i = 0; i < samples.size(); ++i) {
            // The strength falls in a straight line: in a piece of 4 samples it is 1, 0.75, 0.5
            // and 0.25. Later pieces are multiplied by 0.
            const float strength = wasFaded ? 0 : 1 - static_cast<float>(i) / count;
            samples[i] = static_cast<std::int16_t>(static_cast<float>(samples[i]) * strength);
        }
        wasFaded = true;
    };
    // With 1024 frames at 44100 a second a piece takes about 23 ms, so the fade fits in before the
    // channel expires.
    constexpr int Milliseconds = 80; // more than one piece takes
    // 0 means that the effect was refused; then the sound is cut at once rather than played on for
    // 80 ms.
    if (Mix_RegisterEffect(channel, fade, nullptr, nullptr) == 0) {
        Mix_HaltChannel(channel);
    } else {
        Mix_ExpireChannel(channel, Milliseconds);
    }
}

void Begin(Voice& voice, const Samples& samples)
{
    if (samples.chunk != nullptr) {
        // The first -1 picks any free channel; the last argument is -1 for an endless loop and 0
        // for playing once.
        voice.channel = Mix_PlayChannel(-1, samples.chunk, voice.loops ? -1 : 0); // -1 when all are busy
    }
    if (voice.channel >= 0) {
        Mix_Volume(voice.channel, DeviceVolume(voice.volume));
    }
}

/// Must come before a channel is given away: an ended voice may still hold its number.
void ForgetEnded()
{
    std::erase_if(PerRun<MixerState>().voices, [](const Voice& voice) {
        const auto samples = voice.samples.lock();
        // Channel -1 means ended only when the samples are ready: then unpacking failed or all
        // channels were busy. Before that the voice is still waiting and must stay.
        return samples == nullptr || (samples->isReady && (voice.channel < 0 || Mix_Playing(voice.channel) == 0));
    });
}

void BeginWaiting(const std::shared_ptr<Samples>& samples)
{
    ForgetEnded();
    for (Voice& voice : PerRun<MixerState>().voices) {
        if (voice.samples.lock() == samples) {
            Begin(voice, *samples);
        }
    }
    // Comes last, because `ForgetEnded` above would otherwise take the waiting voices, which have
    // no channel yet, for ended ones.
    samples->isReady = true;
}

// The pointer holds only until the voice list changes.
Voice* Find(int number)
{
    auto& voices = PerRun<MixerState>().voices;
    const auto found = std::find_if(voices.begin(), voices.end(), [&](const Voice& v) { return v.number == number; });
    return found == voices.end() ? nullptr : &*found;
}

} // namespace

std::shared_ptr<Samples> Mixer::Unpack(std::span<const std::uint8_t> file, const std::string& name)
{
    const auto device = PerRun<MixerState>().device;
    if (!device->isOpen) {
        return nullptr;
    }
    auto samples = std::make_shared<Samples>();
    // The job gets its own copy of the bytes, so the caller's buffer need not outlive this call.
    ThreadPool::Run([device, samples, name, bytes = std::vector(file.begin(), file.end())] {
        {
            const std::lock_guard lock(device->inUse);
            // The device may have closed while the job was queued.
            if (!device->isOpen) {
                return;
            }
            // The final 1 has SDL_mixer free the reader, but not the bytes it reads from.
            samples->chunk = Mix_LoadWAV_RW(SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size())), 1);
        }
        if (samples->chunk == nullptr) {
            Log::Error("The sound '" + name + "' cannot be unpacked: " + Mix_GetError());
        }
        // Posted after a failure too, so that voices waiting for these samples count as ended
        // instead of waiting on.
        MainThread::Post([samples] { BeginWaiting(samples); });
    });
    return samples;
}

int Mixer::Play(const std::shared_ptr<Samples>& samples, float volume, bool loops)
{
    if (samples == nullptr) {
        return 0;
    }
    ForgetEnded();
    MixerState& state = PerRun<MixerState>();
    // Counting up first makes 1 the first number and leaves 0 to mean no voice.
    Voice& voice = state.voices.emplace_back(Voice { ++state.lastNumber, -1, samples, volume, loops });
    if (samples->isReady) {
        Begin(voice, *samples);
    }
    return voice.number;
}

void Mixer::Stop(int number)
{
    if (number == 0) {
        return;
    }
    ForgetEnded();
    if (Voice* voice = Find(number)) {
        if (voice->channel >= 0) {
            Hush(voice->channel);
        }
        // The voice is forgotten at once, though its channel may still be fading. One that was
        // waiting for its samples will not begin.
        std::erase_if(PerRun<MixerState>().voices, [&](const Voice& other) { return other.number == number; });
    }
}

void Mixer::SetVolume(int number, float volume)
{
    if (Voice* voice = number == 0 ? nullptr : Find(number)) {
        // Kept for a voice without a channel as well, since `Begin` applies it later.
        voice->volume = volume;
        if (voice->channel >= 0) {
            Mix_Volume(voice->channel, DeviceVolume(volume));
        }
    }
}

void Mixer::SetPaused(bool isPaused)
{
    if (PerRun<MixerState>().device->isOpen) {
        isPaused ? Mix_Pause(-1) : Mix_Resume(-1);
    }
}

} // namespace engine
