#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace contentpack {

constexpr int SampleRate = 44100;

/// A value that moves evenly over the length of a note.
struct Glide {
    double from = 0, to = 0;

    bool IsSet() const { return from != 0 || to != 0; }
    double At(double progress) const { return from + (to - from) * progress; }
};

/// How an instrument sounds, apart from the notes that it plays.
struct Voice {
    /// Struck: "marimba", "kalimba", "glockenspiel", "bell", "wood". Plucked: "pluck".
    /// Held: "sine", "triangle", "saw", "square", "pad", "flute", "noise".
    std::string sound = "sine";

    double attack = 0.004; ///< seconds to full strength
    double decay = 0; ///< seconds to fade by 60 dB; 0: what is natural for the sound
    double release = 0.05; ///< seconds; how long held sounds fade after the note's length
    double bright = 1; ///< strength of the overtones

    Glide slide; ///< semitones off the note
    double vibrato = 0; ///< semitones
    double vibratoRate = 5; ///< per second

    Glide lowPass, highPass, bandPass; ///< Hz; 0 and 0: not filtered
    double resonance = 0.7;
};

/// One note. Struck and plucked sounds ring on after `length`.
std::vector<float> PlayNote(const Voice& voice, double frequency, double length, std::uint32_t seed);
bool IsKnownSound(const std::string& name);

} // namespace contentpack
