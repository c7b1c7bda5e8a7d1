#pragma once

#include "core/ComponentSingleton.h"

namespace vistoro {

/// Offers a player who starts afresh the progress that the cloud still has. It asks once in each start
/// until it gets an answer, and once more at home when the first lesson got none. The offer ends when the
/// progress is back, or when the player doesn't want it.
class RestoreProgressManager : public ComponentSingleton<RestoreProgressManager> {
public:
    static void Describe(engine::Type<RestoreProgressManager>& type);

    bool IsCanShowRestoreView = false; ///< there is something to restore, and nobody was told yet

    /// Shows the offer when it is due and the home screen is up. True when it comes now.
    bool TryShowProgressView();
    /// The player wants the progress back. A tip tells how it went.
    static void OnRestoreProgressBtnClick();
    static void OfferNoMore();

    void OnCreate() override;

private:
    engine::Task<> Check();
    engine::Task<> CheckAtHome();
    void OnAnswer(int mainLevel);
    bool IsCloudAhead() const; ///< the player may have caught up since the answer

    int cloudLevel = 0; // how far the player had come, by the cloud's answer
};

} // namespace vistoro
