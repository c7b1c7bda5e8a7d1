#pragma once

#include <string>

namespace vistoro {

/// The mails that players send to support. They are only prepared: the device's mail program
/// shows them, and the player sends them or not. Each says who writes and how far they are.
///
/// Of the device's id only the end is told, since the whole opens the player's account.
class MailTemplate {
public:
    static void SendSettingContactUsMail();
    static void SendRateMail(const std::string& advice, int stars);

    static std::string GenerateMailUserContent();
};

} // namespace vistoro
