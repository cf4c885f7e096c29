#include "backend/http_errors.h"

#include "backend/application_client.h"

namespace Vandrel {
namespace {

std::string Message(const std::string& url, const HttpWebResponse& response) {
    const std::string body = response.Body.size() <= 100 ? response.Body : response.Body.substr(0, 100) + "... (truncated)";
    return "Error code " + std::to_string(response.StatusCode) + " consuming URL " + url + ". Body: " + body;
}

}  // namespace

std::string NameOf(HttpStatusCode status) {
    static const std::map<int, const char*> Names = {{100, "Continue"},
                                                     {101, "SwitchingProtocols"},
                                                     {200, "OK"},
                                                     {201, "Created"},
                                                     {202, "Accepted"},
                                                     {203, "NonAuthoritativeInformation"},
                                                     {204, "NoContent"},
                                                     {205, "ResetContent"},
                                                     {206, "PartialContent"},
                                                     {300, "MultipleChoices"},
                                                     {301, "MovedPermanently"},
                                                     {302, "Found"},
                                                     {303, "SeeOther"},
                                                     {304, "NotModified"},
                                                     {305, "UseProxy"},
                                                     {306, "Unused"},
                                                     {307, "TemporaryRedirect"},
                                                     {400, "BadRequest"},
                                                     {401, "Unauthorized"},
                                                     {402, "PaymentRequired"},
                                                     {403, "Forbidden"},
                                                     {404, "NotFound"},
                                                     {405, "MethodNotAllowed"},
                                                     {406, "NotAcceptable"},
                                                     {407, "ProxyAuthenticationRequired"},
                                                     {408, "RequestTimeout"},
                                                     {409, "Conflict"},
                                                     {410, "Gone"},
                                                     {411, "LengthRequired"},
                                                     {412, "PreconditionFailed"},
                                                     {413, "RequestEntityTooLarge"},
                                                     {414, "RequestUriTooLong"},
                                                     {415, "UnsupportedMediaType"},
                                                     {416, "RequestedRangeNotSatisfiable"},
                                                     {417, "ExpectationFailed"},
                                                     {426, "UpgradeRequired"},
                                                     {429, "TooManyRequests"},
                                                     {500, "InternalServerError"},
                                                     {501, "NotImplemented"},
                                                     {502, "BadGateway"},
                                                     {503, "ServiceUnavailable"},
                                                     {504, "GatewayTimeout"},
                                                     {505, "HttpVersionNotSupported"}};
    const auto found = Names.find(static_cast<int>(status));
    return found == Names.end() ? std::to_string(static_cast<int>(status)) : found->second;
}

bool Matches(HttpStatusCode wanted, int status) {
    if (wanted == HttpStatusCode::Any500) return status >= 500;
    if (wanted == HttpStatusCode::Any400) return status >= 400 && status < 500;
    return static_cast<int>(wanted) == status;
}

bool WantsNewerVersion(const HttpWebResponse& response) {
    return response.StatusCode >= 400 && response.Body.find("Jxv-Required-Version") != std::string::npos;
}

bool IsBadMoment(const HttpWebResponse& response) {
    const int status = response.StatusCode;
    const bool full = status == 507;  // only the player can make room
    return (status == 408 || status == 429 || (status >= 500 && status < 600)) && !full && !WantsNewerVersion(response);
}

HttpWebResponseError::HttpWebResponseError(std::string url, HttpWebResponse response, bool mayHaveCounted)
    : std::runtime_error(Message(url, response)), URL(std::move(url)), Response(response), StatusCode(response.StatusCode),
      Body(std::move(response.Body)), MayHaveCounted(mayHaveCounted) {}

bool HttpWebResponseError::IsFinal() const {
    const bool later = StatusCode == 401 || StatusCode == 408 || StatusCode == 429 || (StatusCode >= 500 && StatusCode < 600);
    return !later && !WantsNewerVersion(Response);
}

NetworkException::NetworkException(std::string description, std::string url, bool mayHaveCounted)
    : std::runtime_error("Error: " + description + (url.empty() ? "" : ", URL: " + url)), Description(std::move(description)), Url(std::move(url)),
      MayHaveCounted(mayHaveCounted) {}

HttpMethodNotSupportedException::HttpMethodNotSupportedException(HttpMethod method)
    : std::runtime_error(std::string("HttpMethod: ") + NameOf(method) + " is not supported by the client.") {}

bool HasPerhapsCounted(int status) { return status == 408 || (status >= 500 && status < 600 && status != 503 && status != 507); }

bool MayHaveCounted(const std::exception_ptr& error) {
    try {
        std::rethrow_exception(error);
    } catch (const HttpWebResponseError& answer) {
        return answer.MayHaveCounted;
    } catch (const NetworkException& silence) {
        return silence.MayHaveCounted;
    } catch (...) {
        return false;
    }
}

bool IsFinal(const std::exception_ptr& error) {
    try {
        std::rethrow_exception(error);
    } catch (const HttpWebResponseError& answer) {
        return answer.IsFinal();
    } catch (const NetworkException&) {
        return false;
    } catch (const NetworkNotReachable&) {
        return false;
    } catch (const AccessTokenNotFoundException&) {
        return false;
    } catch (const AskerHasLeft&) {
        return false;
    } catch (...) {
        return true;
    }
}

bool IsSessionOver(const std::exception& error) {
    const auto* const refusal = dynamic_cast<const HttpWebResponseError*>(&error);
    return refusal && Matches(HttpStatusCode::Unauthorized, refusal->StatusCode);
}

}  // namespace Vandrel
