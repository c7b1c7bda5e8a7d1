#pragma once

#include <functional>
#include <string>

namespace Talvo {

/// What we need of a consent service: it asks players, where the law wants it, what may be done with
/// their data, and keeps the answer. Nobody but `Current` knows which service is in place.
class IConsentAgent {
public:
    static IConsentAgent& Current();
    virtual ~IConsentAgent() = default;

    /// Answers in a later frame, with a JSON text: {"action":"gdpr","data":{"status":3,"msg":""}}. A player who
    /// has answered before isn't asked again. `debugGeography`: as in `TalvoConsent::DebugGeography`.
    virtual void RequestGDPR(
        const std::string& deviceId, int debugGeography, std::function<void(const std::string&)> answer) = 0;
    virtual bool IsAsking() const = 0; ///< the player reads the question right now
    /// A "1" for each purpose that the player allows, a "0" for the others; empty where nobody has to be asked.
    virtual std::string GetPurposesValue() const = 0;
};

} // namespace Talvo
