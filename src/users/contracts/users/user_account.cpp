#include "users/user_account.h"

namespace Vandrel::Users {

Maybe<UserId> UserId::AsMaybe() const { return IsEmpty() ? Maybe<UserId>() : Maybe<UserId>(*this); }

}  // namespace Vandrel::Users
