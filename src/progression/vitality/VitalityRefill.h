#pragma once

namespace vistoro {

/// What fills the vitality of the running level up again. It is there at once, whatever becomes of
/// the screens: the suns that fly into the counter afterwards only show it.
class VitalityRefill {
public:
    /// Each film in a row gives more than the last: `grade` is its place.
    static void OnFilmSeen(int amount, int grade);
    /// `filmGrade`: where the row of films stood, which the ad has ended.
    static void OnInterstitialSeen(int amount, int filmGrade);
    /// The player sees the vitality for the first time.
    static void OnFirstInterstitialSeen();
};

} // namespace vistoro
