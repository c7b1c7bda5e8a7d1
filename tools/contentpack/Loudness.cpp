/*
 * Measures how loud a sound seems, scales it to a wanted loudness and cuts its quiet end. Samples
 * are interleaved by channel, and the measuring leaves them unchanged while the other two
 * functions edit them in place.
 */
#include "Loudness.h"

#include <algorithm>
#include <cmath>

namespace contentpack {

namespace {

/// The ear's curve of the broadcasters' loudness standard, for 44.1 kHz.
class EarFilter {
public:
    double Step(double in) { return depths.Step(heights.Step(in)); }

private:
    struct Stage {
        double b0, b1, b2, a1, a2;
        double first = 0, second = 0;
        double Step(double in)
        {
            const double out = b0 * in + first;
            // Both values carry over to the next sample, so first must be computed before second
            // is overwritten.
            first = b1 * in - a1 * out + second;
            second = b2 * in - a2 * out;
            return out;
        }
    };
    Stage heights { 1.5308412300503478, -2.6509799951547297, 1.1690790799215869, -1.6636551132560204,
        0.7125954280732254 };
    Stage depths { 1, -2, 1, -1.9891696736297957, 0.9891990357870394 };
};

} // namespace

double LoudnessOf(const SoundSamples& samples)
{
    // The window is 400 ms, or 17640 frames at 44.1 kHz.
    const std::size_t frames = samples.Frames(), window = std::max<std::size_t>(samples.rate * 2 / 5, 1);
    std::vector<double> energy(frames);
    for (int channel = 0; channel < samples.channels; ++channel) {
        // The filter remembers earlier samples, so every channel starts with a fresh one.
        EarFilter ear;
        for (std::size_t i = 0; i < frames; ++i) {
            const double heard = ear.Step(samples.data[i * samples.channels + channel]);
            energy[i] += heard * heard * (samples.channels == 1 ? 2 : 1); // one channel plays on two speakers
        }
    }
    double sum = 0, loudest = 0;
    for (std::size_t i = 0; i < frames; ++i) {
        // A running sum: the newest frame enters and the one that left the window is taken off.
        sum += energy[i] - (i >= window ? energy[i - window] : 0);
        loudest = std::max(loudest, sum);
    }
    // Sounds shorter than the window are still divided by its full length and so count as quieter.
    // The lower bound keeps silence finite, at about -120.7.
    return -0.691 + 10 * std::log10(std::max(loudest / window, 1e-12));
}

void MatchLoudness(SoundSamples& samples, double loudness)
{
    constexpr double HighestPeak = 0.85; // the encoder may add a little
    double factor = std::pow(10, (loudness - LoudnessOf(samples)) / 20), peak = 1e-9;
    for (const float sample : samples.data) {
        peak = std::max<double>(peak, std::abs(sample));
    }
    // The peak limit wins over the wanted loudness: 6 dB more asks for a factor of about 2, but a
    // peak of 0.5 allows only 1.7.
    factor = std::min(factor, HighestPeak / peak);
    for (float& sample : samples.data) {
        sample = static_cast<float>(sample * factor);
    }
}

void TrimEnd(SoundSamples& samples)
{
    constexpr float Audible = 0.0006f; // -64 dB
    const std::size_t fade = samples.rate / 50;
    std::size_t last = samples.data.size();
    while (last > 0 && std::abs(samples.data[last - 1]) < Audible) {
        --last;
    }
    // last counts single samples, hence the division. In stereo at 44.1 kHz, 2000 samples give
    // 1000 frames plus 882 for the fade, if the sound has that many.
    const std::size_t frames = std::min(last / samples.channels + fade, samples.Frames());
    samples.data.resize(frames * samples.channels);
    for (std::size_t i = 0; i < std::min(fade, frames); ++i) {
        for (int channel = 0; channel < samples.channels; ++channel) {
            // Runs backwards from the final frame, which becomes exactly 0.
            samples.data[(frames - 1 - i) * samples.channels + channel] *= static_cast<float>(i) / fade;
        }
    }
}

} // namespace contentpack
