#include "spare/simple_http.h"

#include "backend/http_errors.h"
#include "streams/subject.h"

namespace Vandrel::HTTP {
namespace {

void AddOnce(HttpPairs& pairs, const std::string& key, const std::string& value) {
    if (pairs.Get(key)) throw std::invalid_argument("given twice: " + key);
    pairs.Put(key, value);
}

}  // namespace

HttpError::HttpError(int responseCode, std::string body, HttpPairs responseHeaders)
    : std::runtime_error("status " + std::to_string(responseCode)), ResponseCode(responseCode), Body(std::move(body)),
      ResponseHeaders(std::move(responseHeaders)) {}

HttpBuilder& HttpBuilder::AddParam(const std::string& key, const std::string& value) {
    AddOnce(_queryStringParams, key, value);
    return *this;
}
HttpBuilder& HttpBuilder::AddHeader(const std::string& key, const std::string& value) {
    AddOnce(_headerParams, key, value);
    return *this;
}

Observable<HttpWebResponse> HttpBuilder::Send(int timeoutSeconds) const {
    const auto request = std::make_shared<HttpWebRequest>(_method, _url, WebClientHooks());
    for (const auto& [key, value] : _queryStringParams) request->AddQueryParam(key, value);
    for (const auto& [key, value] : _headerParams) request->PutHeaders(key, value);
    request->Timeout(timeoutSeconds);
    const ReplaySubject<HttpWebResponse> outcome;
    request->SendJson(_body)
        .Catch<HttpWebResponseError>([](const HttpWebResponseError& error) {
            return Observable<HttpWebResponse>::Throw(HttpError(error.StatusCode, error.Body, error.Response.Headers));
        })
        .Catch<NetworkException>([](const NetworkException& error) { return Observable<HttpWebResponse>::Throw(NetworkError(error.Description)); })
        .Catch<NetworkNotReachable>([](const NetworkNotReachable& error) { return Observable<HttpWebResponse>::Throw(NetworkError(error.what())); })
        .Subscribe(
            ForTheProcess, [outcome](const HttpWebResponse& response) { outcome.OnNext(response); },
            [outcome](std::exception_ptr error) { outcome.OnError(std::move(error)); }, [outcome] { outcome.OnCompleted(); });
    return outcome;
}

}  // namespace Vandrel::HTTP
