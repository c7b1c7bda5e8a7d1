#pragma once

#include "engine/types/Callback.h"
#include "sdk/outside/ConsentAgent.h"

namespace engine {
template <class T> class Type;
}

namespace Talvo {

/// "/Outside/consent.json" in the data folder: how the stand-in behaves, and what the player has answered.
struct ConsentRecord {
    static void Describe(engine::Type<ConsentRecord>& type);

    std::string purposes; ///< empty: not answered yet
    bool isRequired = true; ///< false: as where no law wants the question
    bool isSilent = false; ///< it never answers, and never asks
};

/// The consent service on this machine. Its question is a screen of the game, which sets itself here.
class LocalConsentAgent : public IConsentAgent {
public:
    static LocalConsentAgent& Instance();
    LocalConsentAgent();

    ConsentRecord record;

    /// Asks the player and calls `Answer`. Without such a screen nobody is asked, and nothing is allowed.
    void SetDialog(engine::Action ask) { dialog = std::move(ask); }
    void Answer(bool isAllowed);

    void RequestGDPR(
        const std::string& deviceId, int debugGeography, std::function<void(const std::string&)> answer) override;
    bool IsAsking() const override { return isAsking; }
    std::string GetPurposesValue() const override { return record.purposes; }

private:
    void Report(int status) const;

    engine::Action dialog;
    std::function<void(const std::string&)> whoAsked;
    bool isAsking = false;
};

} // namespace Talvo
