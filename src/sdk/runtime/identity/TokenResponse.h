#pragma once

#include <cstdint>
#include <string>

namespace engine {
template <class T> class Type;
}

namespace Talvo {

/// What the publisher's backend answers to a sign-in and to renewals.
struct TokenResponse {
    static void Describe(engine::Type<TokenResponse>& type);
    std::string ToString() const; ///< for a log: the tokens masked

    std::string uid, token; ///< of the account; for the backend itself
    bool newUser = false;
    std::int64_t uidInt = 0;
    std::string firebaseToken; ///< to sign in to the cloud backend
    std::int64_t createdAtTimestamp = 0; ///< microseconds since 1970
};

} // namespace Talvo
