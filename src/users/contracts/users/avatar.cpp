#include "users/avatar.h"

#include "foundation/numbers.h"
#include "texts/translator.h"

namespace Vandrel::Users {

std::string ShownName(const std::string& name) {
    constexpr std::string_view guest = "Guest ";
    if (name.empty()) return std::string(Trimmed(Translation::Translate("TID_guest_name", {""})));  // platforms may know none
    if (!name.starts_with(guest) || name.find_first_not_of("0123456789", guest.size()) != std::string::npos) return name;
    return Translation::Translate("TID_guest_name", {name.substr(guest.size())});
}

}  // namespace Vandrel::Users
