#pragma once

#include "contentserver/Accounts.h"

#include <filesystem>
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace contentserver {

/// A content network in small: serves a folder to this machine only, and as badly as a
/// test wants it. The publisher's identity service answers at the same address.
class ContentServer {
public:
    /// Accounts are kept in the file, if any.
    explicit ContentServer(std::filesystem::path folder, std::filesystem::path accountsFile = {});
    ~ContentServer();

    const std::string& Address() const { return address; } ///< with a slash at the end
    /// What a game's remote configuration says about this server, as JSON: its address, and the
    /// level lists that it has ("remote_values.json" in the folder).
    std::string RemoteValues() const;

    enum class Fault {
        None,
        NotFound,
        CutOff, ///< hangs up in the middle of the answer
        Damaged, ///< one byte is wrong
        ForeignPage, ///< a login page, with status 200
        Slow, ///< a few bytes at a time, as long as the fault lasts
    };
    /// For all files whose address contains `part`.
    void SetFault(const std::string& part, Fault fault);

    /// What was asked for so far: paths with their queries.
    std::vector<std::string> Requests() const;
    /// What the identity service was asked.
    std::vector<Accounts::Request> Calls() const;
    /// The identity service says this to everyone; none: it does its work again.
    void SetAnswerToCalls(std::optional<Accounts::Answer> answer);
    Accounts& GetAccounts();

private:
    struct Inner;
    std::unique_ptr<Inner> inner;
    std::string address;
};

} // namespace contentserver
