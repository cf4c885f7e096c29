#pragma once

#include "backend/web_client.h"

namespace Vandrel {

// The usual statuses, and two classes of them for ThrowOn and CatchHttpError.
enum class HttpStatusCode {
    Unknown = 0,
    Continue = 100,
    SwitchingProtocols = 101,
    OK = 200,
    Created = 201,
    Accepted = 202,
    NonAuthoritativeInformation = 203,
    NoContent = 204,
    ResetContent = 205,
    PartialContent = 206,
    MultipleChoices = 300,
    MovedPermanently = 301,
    Found = 302,
    SeeOther = 303,
    NotModified = 304,
    UseProxy = 305,
    Unused = 306,
    TemporaryRedirect = 307,
    BadRequest = 400,
    Unauthorized = 401,
    PaymentRequired = 402,
    Forbidden = 403,
    NotFound = 404,
    MethodNotAllowed = 405,
    NotAcceptable = 406,
    ProxyAuthenticationRequired = 407,
    RequestTimeout = 408,
    Conflict = 409,
    Gone = 410,
    LengthRequired = 411,
    PreconditionFailed = 412,
    RequestEntityTooLarge = 413,
    RequestUriTooLong = 414,
    UnsupportedMediaType = 415,
    RequestedRangeNotSatisfiable = 416,
    ExpectationFailed = 417,
    UpgradeRequired = 426,
    TooManyRequests = 429,
    InternalServerError = 500,
    NotImplemented = 501,
    BadGateway = 502,
    ServiceUnavailable = 503,
    GatewayTimeout = 504,
    HttpVersionNotSupported = 505,
    Any400 = 4000,  // 400 to 499
    Any500 = 5000   // 500 and more
};
std::string NameOf(HttpStatusCode status);  // "NotFound"; the number when it has no name
bool Matches(HttpStatusCode wanted, int status);

bool WantsNewerVersion(const HttpWebResponse& response);  // of the game
bool IsBadMoment(const HttpWebResponse& response);        // the server was too busy or failed: the same may go through in a moment

// The server refused or failed: a status of 400 or more.
class HttpWebResponseError : public std::runtime_error {
public:
    HttpWebResponseError(std::string url, HttpWebResponse response, bool mayHaveCounted = false);
    // The same request would be refused again, also after another login, a pause or an update of the game. From 600 on are
    // refusals of the platform's own.
    bool IsFinal() const;

    std::string URL;
    HttpWebResponse Response;
    int StatusCode;
    std::string Body;
    bool MayHaveCounted;
};
using QlvHttpWebResponseError = HttpWebResponseError;

// A connection failed or took too long.
class NetworkException : public std::runtime_error {
public:
    explicit NetworkException(std::string description, std::string url = "", bool mayHaveCounted = false);
    std::string Description;
    std::string Url;
    bool MayHaveCounted;
};

// There is no connection at all; nothing was sent.
class NetworkNotReachable : public std::runtime_error {
public:
    NetworkNotReachable() : std::runtime_error("Network unreachable, check the internet connection.") {}
};

// The player who asked has logged out meanwhile. The answer is for nobody else.
class AskerHasLeft : public std::runtime_error {
public:
    AskerHasLeft() : std::runtime_error("An answer for a player who has left.") {}
};

// A request that is sent once (HttpWebRequest::Once) went out, and nobody knows what became of it.
bool MayHaveCounted(const std::exception_ptr& error);
bool HasPerhapsCounted(int status);  // the server failed on its way; it wasn't just busy

// False: the same may go through later, for the connection was gone or the server couldn't answer now.
bool IsFinal(const std::exception_ptr& error);
// The server knows the player no more, and no new token could be had: every request is refused until the game starts again.
bool IsSessionOver(const std::exception& error);

class HttpMethodNotSupportedException : public std::runtime_error {
public:
    explicit HttpMethodNotSupportedException(HttpMethod method);
};

// For .Catch<HttpWebResponseError>(...): a response with that status goes on with the stream that f(error) gives; others
// pass. In a chain the specific statuses come first, the classes last.
template <class F>
auto CatchHttpError(HttpStatusCode status, F f) {
    return [status, f = std::move(f)](const HttpWebResponseError& error) {
        return Matches(status, error.StatusCode) ? f(error).Recipe() : Erased::RecipePtr();
    };
}
// The same, ending in the error that f(error) gives.
template <class F>
auto ThrowOn(HttpStatusCode status, F f) {
    return CatchHttpError(status, [f = std::move(f)](const HttpWebResponseError& error) { return Observable<Unit>::Throw(f(error)); });
}
template <class F>
auto ThrowOn(int status, F f) {
    return ThrowOn(static_cast<HttpStatusCode>(status), std::move(f));
}

}  // namespace Vandrel
