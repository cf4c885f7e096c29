#pragma once

#include "backend/web_client.h"

// Plain requests for the few packages that want neither hooks nor repeats: a request starts when it's sent, whether or
// not anybody listens, and a late listener still hears how it ended.
namespace Vandrel::HTTP {

class HttpError : public std::runtime_error {
public:
    HttpError(int responseCode, std::string body, HttpPairs responseHeaders);
    int ResponseCode;
    std::string Body;
    HttpPairs ResponseHeaders;
};

class NetworkError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

class HttpBuilder {
public:
    static HttpBuilder Get(std::string url) { return {HttpMethod::Get, std::move(url), ""}; }
    static HttpBuilder Delete(std::string url) { return {HttpMethod::Delete, std::move(url), ""}; }
    static HttpBuilder Post(std::string url, std::string body) { return {HttpMethod::Post, std::move(url), std::move(body)}; }
    static HttpBuilder Put(std::string url, std::string body) { return {HttpMethod::Put, std::move(url), std::move(body)}; }

    // A key that is there already is an error.
    HttpBuilder& AddParam(const std::string& key, const std::string& value);
    HttpBuilder& AddHeader(const std::string& key, const std::string& value);
    Observable<HttpWebResponse> Send(int timeoutSeconds) const;

private:
    HttpBuilder(HttpMethod method, std::string url, std::string body) : _method(method), _url(std::move(url)), _body(std::move(body)) {}
    HttpMethod _method;
    std::string _url, _body;
    HttpPairs _queryStringParams, _headerParams;
};

// For .Catch<HttpError>(...): an error with exactly that status ends in the error that f(error) gives.
template <class F>
auto RethrowHttpError(int statusCode, F f) {
    return [statusCode, f = std::move(f)](const HttpError& error) {
        return error.ResponseCode == statusCode ? Observable<Unit>::Throw(f(error)).Recipe() : Erased::RecipePtr();
    };
}

}  // namespace Vandrel::HTTP
