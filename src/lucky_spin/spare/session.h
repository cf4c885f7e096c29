#pragma once

#include "streams/observable.h"
#include "streams/subject.h"

namespace Vandrel {
class ILocalPlayerPrefs;
}

// For hosts whose wheel lies behind a login of its own. This game's has the player's.
namespace Vandrel::LuckySpin {

// One slash where there are several, but two after the scheme.
struct UrlParser {
    static std::string Parse(const std::string& url);
};

// The cookie that a login has brought, "name=value".
class SessionStore {
public:
    explicit SessionStore(std::shared_ptr<ILocalPlayerPrefs> kept) : _kept(std::move(kept)) {}
    bool HasSession() const;
    std::string GetSession() const;
    void SaveSession(const std::string& session);
    Maybe<std::string> GetCookie() const;  // its value

private:
    std::shared_ptr<ILocalPlayerPrefs> _kept;
};

enum class LoginErrorReason { UserHasPassword = 0, UserNotFound = 1, InvalidPassword = 2, UnhandledError = 3, UserHasNoPassword = 4, InvalidEmail = 5 };

class LoginError final : public std::runtime_error {
public:
    explicit LoginError(LoginErrorReason reason) : std::runtime_error("login failed"), Result(reason) {}
    static LoginError HandleError(const std::exception& error);  // itself, if it is one
    LoginErrorReason Result;
};

// The player is told of a login's errors by whoever waits; all others go to the observer, and the stream ends.
template <class T>
Observable<T> PublishError(const Observable<T>& source, const Subject<std::exception_ptr>& observer) {
    return source.Catch([observer](const std::exception& error) {
        if (!dynamic_cast<const LoginError*>(&error)) {
            observer.OnNext(std::current_exception());
            return Observable<T>::Empty();
        }
        return Observable<T>::Throw(std::current_exception());
    });
}

}  // namespace Vandrel::LuckySpin
