#include "sdk/runtime/identity/TokenResponse.h"

#include "engine/types/Format.h"
#include "engine/types/Type.h"
#include "sdk/runtime/identity/Masked.h"

namespace Talvo {

void TokenResponse::Describe(engine::Type<TokenResponse>& type)
{
    type.Field("uid", &TokenResponse::uid);
    type.Field("token", &TokenResponse::token);
    type.Field("newUser", &TokenResponse::newUser);
    type.Field("uidInt", &TokenResponse::uidInt);
    type.Field("firebaseToken", &TokenResponse::firebaseToken);
    type.Field("createdAtTimestamp", &TokenResponse::createdAtTimestamp);
}

std::string TokenResponse::ToString() const
{
    return engine::Format("uid: {}, token: {}, newUser: {}, uidInt: {}, firebaseToken: {}, createdAtTimestamp: {}", uid,
        Masked(token), newUser, uidInt, Masked(firebaseToken), createdAtTimestamp);
}

} // namespace Talvo
