#pragma once

#include <filesystem>
#include <map>
#include <mutex>
#include <string>
#include <string_view>

namespace contentserver {

/// The publisher's identity service in small: whoever shows a device's secret has an account, and
/// gets tokens that run out.
class Accounts {
public:
    /// Kept in this file; without one they last as long as the server.
    explicit Accounts(std::filesystem::path file = {});

    struct Answer {
        int status = 200;
        std::string text; ///< JSON
    };

    struct Request {
        std::string path, body;
        std::string appId, deviceInfo, uid, accessToken; ///< headers
    };
    /// None of ours: status 404.
    Answer Take(const Request& request);

    void ExpireTokens(); ///< all that were given out

private:
    Answer SignIn(const Request& request);
    Answer Renew(const Request& request, const std::string& uid);
    std::string GiveToken(const std::string& uid);
    std::string OwnerOf(const std::string& token) const; ///< empty: it is unknown or has run out
    void Save() const;

    struct Token {
        std::string uid;
        double end = 0; ///< seconds since 1970
    };
    std::mutex mutex; // requests are answered on many threads
    const std::filesystem::path file;
    std::map<std::string, long long> createdAt; ///< microseconds since 1970, by uid
    std::map<std::string, Token> tokens;
};

} // namespace contentserver
