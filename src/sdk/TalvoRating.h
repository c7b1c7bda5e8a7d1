#pragma once

#include <string>

namespace Talvo {

class TalvoRating {
public:
    /// Has the store ask the player for a review.
    static void ShowRating();
    /// A mail in the player's own program. Without a title or a text it gets ours, with what support asks for.
    static void SetEmailFeedback(const std::string& email, const std::string& title, const std::string& body);
};

} // namespace Talvo
