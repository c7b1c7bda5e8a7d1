#include "sdk/TalvoRating.h"

#include "engine/device/PhoneServices.h"

namespace Talvo {

void TalvoRating::ShowRating()
{
    engine::StoreReview::Ask();
}

} // namespace Talvo
