#pragma once

#include <stdexcept>

namespace Vandrel::Users {

// Why nobody could log in, as far as the player can mend it.
struct EmailNotValidException : std::runtime_error {
    using std::runtime_error::runtime_error;
};
struct InvalidCredentialsException : std::runtime_error {
    using std::runtime_error::runtime_error;
};
struct InvalidPasswordException : std::runtime_error {
    InvalidPasswordException() : std::runtime_error("The password is too short") {}
};

}  // namespace Vandrel::Users
