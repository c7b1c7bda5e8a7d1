#pragma once

#include "SoundRecipe.h"

namespace contentpack {

/// How loud the loudest 0.4 seconds seem, in decibels below full scale: the ear hears
/// little of the depths and more of the heights.
double LoudnessOf(const SoundSamples& samples);

/// Makes all sounds that ask for the same loudness seem equally loud. Peaks stay below
/// full scale, even if that makes a sound softer.
void MatchLoudness(SoundSamples& samples, double loudness);

/// Cuts the inaudible end off, with a short fade.
void TrimEnd(SoundSamples& samples);

} // namespace contentpack
