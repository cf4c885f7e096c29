#pragma once

#include "users/login_errors.h"
#include "users/user.h"

// What can go wrong with an account, beside what the network does.
namespace Vandrel::Users::Errors {

struct UnauthorizedException : InvalidCredentialsException {
    UnauthorizedException() : InvalidCredentialsException("Invalid Credentials") {}
};
struct InvalidUserException : std::runtime_error {
    explicit InvalidUserException(const std::string& id) : std::runtime_error("User " + id + " does not exist in current environment") {}
};
struct InvalidEmailException : EmailNotValidException {
    explicit InvalidEmailException(const std::string& email) : EmailNotValidException("Email " + email + " is not valid") {}
};
struct UserAlreadyExistsException : std::runtime_error {
    UserAlreadyExistsException() : std::runtime_error("You are trying to create a user but you already have one") {}
};
struct UserNotFoundException : std::runtime_error {
    UserNotFoundException() : std::runtime_error("User not found. Cannot login with no user.") {}
};
struct UserNotAuthenticatedException : std::runtime_error {
    explicit UserNotAuthenticatedException(Maybe<Users::User> user)
        : std::runtime_error("You are trying to log out a non authenticated user"), User(std::move(user)) {}
    Maybe<Users::User> User;
};
struct PreviousUserNotFoundException : std::runtime_error {
    PreviousUserNotFoundException() : std::runtime_error("Cannot re login because there is no previous user logged in.") {}
};
struct IdentityNotFoundException : std::runtime_error {
    IdentityNotFoundException() : std::runtime_error("Nobody has this identity") {}
};
struct CannotLinkIdentityException : std::runtime_error {
    explicit CannotLinkIdentityException(const std::string& reason) : std::runtime_error("Cannot link the identity: " + reason), Reason(reason) {}
    std::string Reason;
};
struct IdentityAlreadyExists : std::runtime_error {
    IdentityAlreadyExists() : std::runtime_error("Identity already exists.") {}
};
struct LinkWithProviderException : std::runtime_error {
    LinkWithProviderException(const std::string& message, std::string providerId) : std::runtime_error(message), ProviderId(std::move(providerId)) {}
    std::string ProviderId;
};

}  // namespace Vandrel::Users::Errors
