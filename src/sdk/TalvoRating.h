#pragma once

namespace Talvo {

class TalvoRating {
public:
    /// Has the store ask the player for a review.
    static void ShowRating();
};

} // namespace Talvo
