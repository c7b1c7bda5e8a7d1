#pragma once

#include "contentserver/ContentServer.h"
#include "support/TestApp.h"

namespace vistoro::test {

/// The real game with its shipped content, without a window and stepped by hand. A test
/// prepares the data folder, starts the game, and looks at views, records and the log.
/// Complaints fail a test unless it takes them; see `AppTest`. Only the first map can be
/// downloaded: files of the others are on their way as long as a test runs.
class GameApp : public engine::test::AppTest {
protected:
    GameApp();
    ~GameApp() override;

    void Start(); ///< up to the first frame; ends a game that runs
    /// The first screen after the splash: true when it shows within the limit.
    bool StepToHome(double limitSeconds = 20);

    static bool IsHeard(std::string_view sound);

    /// What was complained about, without the warnings of ordinary play.
    std::vector<std::string> TakeFaults();

    // Films, for tests that have set `servesAds`. Both wait for the film.
    bool SeeFilm(); ///< to its end
    bool LeaveFilm(); ///< as soon as that is possible

    void WriteData(const std::string& path, const std::string& text) const; ///< in the data folder
    std::string ReadData(const std::string& path) const; ///< empty when there is no such file

    contentserver::ContentServer server; ///< has the files of the first map
    engine::AppOptions options;
    bool servesAds = false; ///< they load at once and last a second; else there are none
    bool asksForConsent = false; ///< else the player has agreed before
    bool isNewPlayer = false; ///< one begins in the first map, all others at home

private:
    void TakeOrdinaryWarnings();
};

} // namespace vistoro::test
