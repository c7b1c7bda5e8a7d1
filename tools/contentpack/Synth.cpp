#include "Synth.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <map>
#include <numbers>
#include <random>
#include <utility>

namespace contentpack {

namespace {

constexpr double TwoPi = 2 * std::numbers::pi;
constexpr double SixtyDecibels = 6.9078; // ln 1000

using Samples = std::vector<float>;

/// What a struck bar, tine or bell rings with.
struct Partial {
    double ratio, level, decay; ///< to the fundamental
};
struct Struck {
    std::vector<Partial> partials;
    double decay; ///< of the fundamental at middle C; higher notes fade sooner
    double knock; ///< the noise of the mallet
};

const std::map<std::string, Struck> StruckSounds {
    { "marimba", { { { 1, 1, 1 }, { 3.98, 0.22, 0.3 }, { 9.9, 0.06, 0.12 } }, 1.1, 0.05 } },
    { "kalimba", { { { 1, 1, 1 }, { 2, 0.12, 0.7 }, { 5.42, 0.14, 0.18 }, { 11.3, 0.04, 0.08 } }, 1.7, 0.06 } },
    { "glockenspiel", { { { 1, 1, 1 }, { 2.76, 0.3, 0.45 }, { 5.4, 0.16, 0.25 }, { 8.93, 0.06, 0.12 } }, 3.2, 0.02 } },
    { "bell",
        { { { 0.5, 0.25, 1.4 }, { 1, 1, 1 }, { 1.19, 0.35, 0.8 }, { 1.5, 0.2, 0.6 }, { 2, 0.5, 0.55 },
              { 2.74, 0.25, 0.35 }, { 3.76, 0.12, 0.25 } },
            4, 0.02 } },
    { "wood", { { { 1, 1, 1 }, { 2.57, 0.45, 0.6 }, { 4.2, 0.2, 0.4 } }, 0.16, 0.25 } },
};

/// Overtones of the held sounds: their strength by number.
const std::map<std::string, double (*)(int)> Overtones {
    { "sine", [](int n) { return n == 1 ? 1.0 : 0.0; } },
    { "triangle", [](int n) { return n % 2 == 0 ? 0.0 : (n % 4 == 1 ? 1.0 : -1.0) / (n * n); } },
    { "saw", [](int n) { return 0.6 / n; } },
    { "square", [](int n) { return n % 2 == 0 ? 0.0 : 0.7 / n; } },
    { "pad", [](int n) { return 0.8 / std::pow(n, 1.7); } },
    { "flute", [](int n) { return n == 1 ? 1.0
                               : n == 2  ? 0.12
                               : n == 3  ? 0.08
                                         : 0.0; } },
};

/// One turn of a wave, without overtones that the sample rate cannot hold.
class WaveTable {
public:
    WaveTable(double (*overtones)(int), double highestFrequency, double bright)
    {
        const int count = std::clamp(static_cast<int>(16000 / highestFrequency), 1, 60);
        for (int n = 1; n <= count; ++n) {
            const double level = overtones(n) * (n == 1 ? 1 : bright);
            for (std::size_t i = 0; level != 0 && i < table.size(); ++i) {
                table[i] += static_cast<float>(level * std::sin(TwoPi * n * i / Size));
            }
        }
    }
    float At(double turns) const
    {
        const double place = (turns - std::floor(turns)) * Size;
        const auto i = static_cast<std::size_t>(place);
        return table[i] + (table[i + 1] - table[i]) * static_cast<float>(place - i);
    }

private:
    static constexpr int Size = 2048;
    std::array<float, Size + 1> table {};
};

float Sine(double turns)
{
    static const WaveTable wave(Overtones.at("sine"), 1000, 1);
    return wave.At(turns);
}

class Noise {
public:
    explicit Noise(std::uint32_t seed) : random(seed) { }
    float operator()() { return static_cast<float>(random()) / 2147483648.0f - 1; }

private:
    std::mt19937 random;
};

/// Low, band and high pass in one; keeps its pitch when its frequency moves.
class Filter {
public:
    void Tune(double frequency, double resonance)
    {
        g = std::tan(std::numbers::pi * std::clamp(frequency, 20.0, 0.45 * SampleRate) / SampleRate);
        k = 1 / resonance;
    }
    void Step(double in)
    {
        high = (in - (g + k) * first - second) / (1 + g * (g + k));
        band = g * high + first;
        low = g * band + second;
        first = g * high + band;
        second = g * band + low;
    }
    double low = 0, band = 0, high = 0;

private:
    double g = 0, k = 1, first = 0, second = 0;
};

void Apply(Samples& samples, const Glide& frequency, double resonance, double Filter::*kind, double length)
{
    if (!frequency.IsSet()) {
        return;
    }
    Filter filter;
    for (std::size_t i = 0; i < samples.size(); ++i) {
        if (i % 32 == 0) {
            const double progress = std::min(1.0, i / (length * SampleRate));
            filter.Tune(frequency.from * std::pow(frequency.to / frequency.from, progress), resonance);
        }
        filter.Step(samples[i]);
        samples[i] = static_cast<float>(filter.*kind);
    }
}

/// How far the note has turned at every sample, with its slide and vibrato.
class Turns {
public:
    Turns(const Voice& voice, double frequency, double length) : voice(voice), frequency(frequency), length(length) { }
    double Next()
    {
        const double time = static_cast<double>(sample++) / SampleRate;
        if (voice.slide.IsSet() || voice.vibrato != 0) {
            const double off = voice.slide.At(std::min(1.0, time / length))
                + voice.vibrato * std::min(1.0, time / 0.3) * Sine(voice.vibratoRate * time);
            factor = std::exp2(off / 12);
        }
        return std::exchange(turns, turns + frequency * factor / SampleRate);
    }

private:
    const Voice& voice;
    double frequency, length;
    double turns = 0, factor = 1;
    std::size_t sample = 0;
};

Samples Strike(const Struck& sound, const Voice& voice, double frequency, double length, std::uint32_t seed)
{
    constexpr double MiddleC = 261.63;
    const double decay = voice.decay > 0 ? voice.decay : sound.decay * std::pow(MiddleC / frequency, 0.45);
    Samples out(static_cast<std::size_t>(decay * 1.5 * SampleRate));
    Turns turns(voice, frequency, length);
    std::vector<double> levels, fades;
    for (const Partial& partial : sound.partials) {
        const bool isAudible = partial.ratio * frequency < 0.4 * SampleRate;
        levels.push_back(isAudible ? partial.level * (partial.ratio > 1 ? voice.bright : 1) : 0);
        fades.push_back(std::exp(-SixtyDecibels / (decay * partial.decay * SampleRate)));
    }
    for (float& sample : out) {
        const double turned = turns.Next();
        for (std::size_t i = 0; i < levels.size(); ++i) {
            sample += static_cast<float>(levels[i] * Sine(turned * sound.partials[i].ratio));
            levels[i] *= fades[i];
        }
    }
    Noise noise(seed);
    Filter filter;
    filter.Tune(std::min(frequency * 5, 6000.0), 1.2);
    const std::size_t knockLength = SampleRate / 60;
    for (std::size_t i = 0; i < std::min(knockLength, out.size()); ++i) {
        const double fade = 1 - static_cast<double>(i) / knockLength;
        filter.Step(noise());
        out[i] += static_cast<float>(4 * sound.knock * voice.bright * fade * fade * filter.band);
    }
    return out;
}

/// A string: noise runs round a loop as long as one turn and loses its brightness.
Samples Pluck(const Voice& voice, double frequency, std::uint32_t seed)
{
    const double decay = voice.decay > 0 ? voice.decay : 3.5 * std::pow(220 / frequency, 0.5);
    // One turn is the string's samples, half a sample for the averaging, and the rest,
    // which an all-pass adds.
    const double period = SampleRate / frequency;
    const auto size = static_cast<std::size_t>(period - 0.8);
    const double rest = period - 0.5 - size;
    const double allPass = (1 - rest) / (1 + rest);

    Noise noise(seed);
    Filter finger;
    finger.Tune(std::min(600 + 3000 * voice.bright, frequency * 12), 0.6);
    Samples picked(size);
    for (float& sample : picked) {
        finger.Step(noise());
        sample = static_cast<float>(finger.low);
    }
    Samples string(size);
    for (std::size_t i = 0; i < size; ++i) { // picked at a fifth of its length
        string[i] = picked[i] - picked[(i + size / 5) % size];
    }

    const double loss = std::exp(-SixtyDecibels / (decay * frequency));
    double last = 0, lastSoft = 0, lastTuned = 0;
    Samples out(static_cast<std::size_t>(decay * 1.2 * SampleRate));
    for (std::size_t i = 0; i < out.size(); ++i) {
        float& sample = string[i % size];
        out[i] = sample;
        const double soft = loss * 0.5 * (sample + last);
        last = sample;
        lastTuned = allPass * (soft - lastTuned) + lastSoft;
        lastSoft = soft;
        sample = static_cast<float>(lastTuned);
    }
    return out;
}

Samples Hold(const Voice& voice, double frequency, double length, std::uint32_t seed)
{
    Samples out(static_cast<std::size_t>((length + voice.release) * SampleRate));
    Noise noise(seed);
    if (voice.sound == "noise") {
        std::generate(out.begin(), out.end(), [&] { return noise(); });
    } else {
        const double highest = frequency * std::exp2(std::max({ voice.slide.from, voice.slide.to, 0.0 }) / 12);
        const WaveTable wave(Overtones.at(voice.sound), highest, voice.bright);
        // A pad is three players who never quite agree.
        const std::vector<double> players =
            voice.sound == "pad" ? std::vector { 0.9965, 1.0, 1.0038 } : std::vector { 1.0 };
        for (std::size_t player = 0; player < players.size(); ++player) {
            Turns turns(voice, frequency * players[player], length);
            const double start = noise();
            for (float& sample : out) {
                sample += wave.At(turns.Next() + (players.size() > 1 ? start : 0)) / players.size();
            }
        }
    }
    if (voice.sound == "flute") { // breath
        Filter filter;
        filter.Tune(frequency * 2, 2);
        for (float& sample : out) {
            filter.Step(noise());
            sample += static_cast<float>(0.12 * voice.bright * filter.band);
        }
    }
    const double fade = voice.decay > 0 ? std::exp(-SixtyDecibels / (voice.decay * SampleRate)) : 1;
    double level = 1;
    for (std::size_t i = 0; i < out.size(); ++i) {
        const double after = static_cast<double>(i) / SampleRate - length;
        const double end = after < 0 ? 1 : 0.5 + 0.5 * std::cos(std::numbers::pi * after / voice.release);
        out[i] *= static_cast<float>(level * end);
        level *= fade;
    }
    return out;
}

} // namespace

bool IsKnownSound(const std::string& name)
{
    return StruckSounds.contains(name) || Overtones.contains(name) || name == "pluck" || name == "noise";
}

std::vector<float> PlayNote(const Voice& voice, double frequency, double length, std::uint32_t seed)
{
    const auto struck = StruckSounds.find(voice.sound);
    Samples out = struck != StruckSounds.end() ? Strike(struck->second, voice, frequency, length, seed)
        : voice.sound == "pluck"               ? Pluck(voice, frequency, seed)
                                               : Hold(voice, frequency, length, seed);
    Apply(out, voice.lowPass, voice.resonance, &Filter::low, length);
    Apply(out, voice.highPass, voice.resonance, &Filter::high, length);
    Apply(out, voice.bandPass, voice.resonance, &Filter::band, length);

    const auto attack = static_cast<std::size_t>(voice.attack * SampleRate);
    for (std::size_t i = 0; i < std::min(attack, out.size()); ++i) {
        out[i] *= static_cast<float>(0.5 - 0.5 * std::cos(std::numbers::pi * i / attack));
    }
    const std::size_t end = std::min<std::size_t>(SampleRate / 100, out.size()); // no click where it is cut
    for (std::size_t i = 0; i < end; ++i) {
        out[out.size() - 1 - i] *= static_cast<float>(i) / end;
    }
    return out;
}

} // namespace contentpack
