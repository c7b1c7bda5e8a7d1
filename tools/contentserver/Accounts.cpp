#include "contentserver/Accounts.h"

#include <nlohmann/json.hpp>

#include <chrono>
#include <cstdint>
#include <fstream>
#include <random>

namespace contentserver {

using nlohmann::json;

namespace {

constexpr double Day = 24 * 60 * 60;
constexpr double AccessSeconds = 30 * Day, CloudSeconds = Day / 24;

double Now()
{
    return std::chrono::duration<double>(std::chrono::system_clock::now().time_since_epoch()).count();
}

std::string Hex(std::uint64_t number)
{
    char text[17];
    std::snprintf(text, sizeof text, "%016llx", static_cast<unsigned long long>(number));
    return text;
}

std::string Chance()
{
    std::random_device chance;
    return Hex(std::uint64_t(chance()) << 32 | chance()) + Hex(std::uint64_t(chance()) << 32 | chance());
}

/// The same device is the same player, also after the file was lost.
std::uint64_t NumberOf(std::string_view secret)
{
    std::uint64_t number = 0xcbf29ce484222325;
    for (const char letter : secret) {
        number = (number ^ static_cast<std::uint8_t>(letter)) * 0x100000001b3;
    }
    return number;
}

std::string CloudToken(const std::string& uid)
{
    return "cloud:" + uid + ":" + std::to_string(static_cast<long long>(Now() + CloudSeconds)) + ":" + Chance();
}

Accounts::Answer Refuse(int status, const char* reason)
{
    return { status, json { { "error", reason } }.dump() };
}

} // namespace

Accounts::Accounts(std::filesystem::path path) : file(std::move(path))
{
    std::ifstream text(file);
    const json kept = text ? json::parse(text, nullptr, false) : json();
    try {
        if (kept.is_object()) {
            createdAt = kept.value("createdAt", createdAt);
            const json known = kept.value("tokens", json::object()); // named: the loop needs it to live
            for (const auto& [token, owner] : known.items()) {
                tokens[token] = { owner.value("uid", ""), owner.value("end", 0.0) };
            }
        }
    } catch (const json::exception&) { // written by somebody else: players sign in anew
        createdAt.clear();
        tokens.clear();
    }
}

Accounts::Answer Accounts::Take(const Request& request)
{
    const std::lock_guard lock(mutex);
    if (request.appId.empty()) {
        return Refuse(400, "X-APP-ID is missing");
    }
    if (request.path == "/auth/api/v1/tokens/provider/secret") {
        return SignIn(request);
    }
    const std::string uid = OwnerOf(request.accessToken);
    if (uid.empty()) {
        return Refuse(401, "the access token is unknown or has run out");
    }
    if (request.path == "/device/api/v1/devices") {
        const json device = json::parse(request.body, nullptr, false);
        return device.is_object() && device.value("uid", "") == uid ? Answer { 200, "{}" }
                                                                    : Refuse(400, "whose device is this?");
    }
    return request.uid == uid ? Renew(request, uid) : Refuse(401, "the token is somebody else's");
}

Accounts::Answer Accounts::SignIn(const Request& request)
{
    const json body = json::parse(request.body, nullptr, false);
    const std::string secret = body.is_object() ? body.value("secret", "") : "";
    if (secret.empty() || !json::accept(request.deviceInfo)) {
        return Refuse(400, "the secret or X-DEVICE-INFO is missing");
    }
    const std::uint64_t number = NumberOf(secret);
    const std::string uid = Hex(number);
    const auto [account, isNew] = createdAt.emplace(uid, static_cast<long long>(Now() * 1e6));
    const json answer = { { "uid", uid }, { "token", GiveToken(uid) }, { "newUser", isNew }, { "uidInt", number >> 12 },
        { "firebaseToken", CloudToken(uid) }, { "createdAtTimestamp", account->second } };
    return { 200, answer.dump() };
}

Accounts::Answer Accounts::Renew(const Request& request, const std::string& uid)
{
    if (request.path == "/auth/api/v1/renewals/token") {
        return { 200, json { { "token", GiveToken(uid) } }.dump() };
    }
    if (request.path == "/auth/api/v1/renewals/firebase") {
        return { 200, json { { "firebaseToken", CloudToken(uid) } }.dump() };
    }
    return Refuse(404, "there is no such service");
}

std::string Accounts::GiveToken(const std::string& uid)
{
    std::erase_if(tokens, [now = Now()](const auto& token) { return token.second.end < now; });
    const std::string token = Chance();
    tokens[token] = { uid, Now() + AccessSeconds };
    Save();
    return token;
}

std::string Accounts::OwnerOf(const std::string& token) const
{
    const auto found = tokens.find(token);
    return found != tokens.end() && found->second.end >= Now() ? found->second.uid : "";
}

void Accounts::ExpireTokens()
{
    const std::lock_guard lock(mutex);
    tokens.clear();
    Save();
}

void Accounts::Save() const
{
    if (file.empty()) {
        return;
    }
    json kept = { { "createdAt", createdAt }, { "tokens", json::object() } };
    for (const auto& [token, owner] : tokens) {
        kept["tokens"][token] = { { "uid", owner.uid }, { "end", owner.end } };
    }
    const std::filesystem::path fresh = file.string() + ".new"; // whole or not at all
    std::ofstream text(fresh);
    std::error_code failure; // a server beside this one may have been quicker
    std::filesystem::permissions(
        fresh, std::filesystem::perms::owner_read | std::filesystem::perms::owner_write, failure);
    text << kept.dump(1);
    text.close();
    std::filesystem::rename(fresh, file, failure);
}

} // namespace contentserver
