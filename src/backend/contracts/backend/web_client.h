#pragma once

#include "foundation/json_object.h"
#include "streams/observable.h"

namespace Vandrel {

enum class HttpMethod { Get, Delete, Post, Put, Patch };
const char* NameOf(HttpMethod method);  // "GET"

// Names and values in the order in which they came; a name that comes again replaces its value in place.
class HttpPairs {
public:
    void Put(std::string name, std::string value);
    Maybe<std::string> Get(std::string_view name) const;        // exact
    Maybe<std::string> GetHeader(std::string_view name) const;  // in any letter case
    bool IsEmpty() const { return _pairs.empty(); }
    auto begin() const { return _pairs.begin(); }
    auto end() const { return _pairs.end(); }

private:
    std::vector<std::pair<std::string, std::string>> _pairs;
};

struct HttpWebResponse {
    int StatusCode = 0;
    std::string Body;  // as received
    HttpPairs Headers;

    JsonObject BodyAsJsonObject() const;  // none when it's another kind of value; JsonError when it's no JSON
    JsonArray BodyAsJsonArray() const;
};

class PathParamInUrlNotFoundException : public std::runtime_error {
public:
    explicit PathParamInUrlNotFoundException(const std::string& key) : std::runtime_error("Param: " + key + " is not present in the url") {}
};

class HttpWebRequest;
using IHttpWebRequest = HttpWebRequest;

// May change a request before it's sent (it gets a copy of its own for each sending) or send another one. One that ends
// without a request leaves the request as it was.
class IRequestProxy {
public:
    virtual ~IRequestProxy() = default;
    virtual Observable<std::shared_ptr<HttpWebRequest>> Proxy(const std::shared_ptr<HttpWebRequest>& request) = 0;
};

// Sees each response first: hands it on, hands on another one, or fails.
class IResponseProxy {
public:
    virtual ~IResponseProxy() = default;
    virtual Observable<HttpWebResponse> Proxy(const std::shared_ptr<HttpWebRequest>& request, const HttpWebResponse& response) = 0;
};

class IWebClientLogger {
public:
    virtual ~IWebClientLogger() = default;
    virtual void Write(const std::string& tag, const std::string& message) = 0;
};

// What all requests of a client have in common.
struct WebClientHooks {
    std::vector<std::shared_ptr<IRequestProxy>> requestProxies;
    std::shared_ptr<IResponseProxy> responseProxy;  // or none
    std::shared_ptr<IWebClientLogger> logger;       // or none
    // Who asks, or none. An answer that finds somebody else there ends in AskerHasLeft.
    std::function<std::string()> asker;
};

// A request to be filled in and sent:
//
//   _webClient->Post(_apiUrl + "/games/:gameId/users/:userId/lives")
//       ->ReplacePathParam("gameId", _gameId)
//       ->ReplacePathParam("userId", userId)
//       ->Send(JsonObject::Create().Add("amount", 1))
//       .Catch<HttpWebResponseError>(ThrowOn(HttpStatusCode::NotFound, [](auto&) { return PlayerNotFound(); }))
//       .SelectMany(ParseWith([](const HttpWebResponse& response) { return response.BodyAsJsonObject().GetInt("lives"); }))
//
// Path and query values are written as they are meant; they are encoded here.
class HttpWebRequest : public std::enable_shared_from_this<HttpWebRequest> {
public:
    using Ptr = std::shared_ptr<HttpWebRequest>;
    HttpWebRequest(HttpMethod method, std::string url, WebClientHooks hooks);

    Ptr Url(std::string uri);
    Ptr Method(HttpMethod method);
    Ptr AddBearerAuthentication(const std::string& token) { return PutHeaders("Authorization", "Bearer " + token); }
    Ptr AddQueryParam(const std::string& name, const std::string& value);
    // The key with or without its colon. Throws when the URL has no such placeholder.
    Ptr ReplacePathParam(const std::string& key, const std::string& value);
    Ptr Timeout(int seconds);  // 10 unless set
    Ptr PutHeaders(const std::string& name, const std::string& value);
    // It pays, claims or moves on: a server that would count it twice gets it once. See UntilSettled (backend/try_again.h).
    Ptr Once();
    Ptr SetRequestProxy(std::shared_ptr<IRequestProxy> proxy);
    Ptr SetResponseProxy(std::shared_ptr<IResponseProxy> proxy);

    const std::string& GetRawUrl() const { return _rawUrl; }
    std::string GetUrl() const;     // with its path parameters
    std::string GetAbsUrl() const;  // and its query
    HttpMethod GetMethod() const { return _method; }
    const std::string& GetBody() const { return _body; }
    const HttpPairs& GetHeaders() const { return _headers; }
    const HttpPairs& GetQueryParams() const { return _queryParams; }
    int GetTimeout() const { return _timeoutSeconds; }
    bool IsOnce() const { return _once; }
    // False for one that is sent once, to a server that hasn't said that it knows repeated requests by their id.
    bool MayBeRepeated() const;

    // The response, whose status is below 400. Else HttpWebResponseError, NetworkException or NetworkNotReachable
    // (backend/http_errors.h). Sent once for each subscription. Whoever subscribes again sends the same request again,
    // which a server that says so ("Jxv-Repeated-Requests: once" in its answers) applies once; what is meant anew is sent anew.
    Observable<HttpWebResponse> Send() { return SendJson(""); }
    Observable<HttpWebResponse> Send(const JsonObject& body) { return SendJson(body.ToString()); }
    Observable<HttpWebResponse> Send(const JsonArray& body) { return SendJson(body.ToString()); }
    Observable<HttpWebResponse> SendJson(std::string json);

    // One transfer alone, without proxies and logging; a status of 400 and more is a response here.
    Observable<HttpWebResponse> Transfer() const;

private:
    HttpMethod _method;
    std::string _rawUrl;
    std::string _body;
    HttpPairs _queryParams, _headers, _pathParams;
    int _timeoutSeconds = 10;
    bool _once = false;
    WebClientHooks _hooks;
};

class IWebClient {
public:
    virtual ~IWebClient() = default;
    virtual std::shared_ptr<HttpWebRequest> Get(const std::string& uri) = 0;
    virtual std::shared_ptr<HttpWebRequest> Post(const std::string& uri) = 0;
    virtual std::shared_ptr<HttpWebRequest> Delete(const std::string& uri) = 0;
    virtual std::shared_ptr<HttpWebRequest> Put(const std::string& uri) = 0;
};

// For whoever must send the same request again after a restart: put as the header "Jxv-Request-Id", it's applied once.
std::string NewRequestId();

// Sends over the network. Its hooks reach the requests made after they were set.
class ReactiveWebClient final : public IWebClient {
public:
    explicit ReactiveWebClient(WebClientHooks hooks = {}) : _hooks(std::move(hooks)) {}
    void SetRequestProxy(std::shared_ptr<IRequestProxy> proxy) { _hooks.requestProxies.push_back(std::move(proxy)); }
    void SetResponseProxy(std::shared_ptr<IResponseProxy> proxy) { _hooks.responseProxy = std::move(proxy); }

    std::shared_ptr<HttpWebRequest> Get(const std::string& uri) override { return Make(HttpMethod::Get, uri); }
    std::shared_ptr<HttpWebRequest> Post(const std::string& uri) override { return Make(HttpMethod::Post, uri); }
    std::shared_ptr<HttpWebRequest> Delete(const std::string& uri) override { return Make(HttpMethod::Delete, uri); }
    std::shared_ptr<HttpWebRequest> Put(const std::string& uri) override { return Make(HttpMethod::Put, uri); }

private:
    std::shared_ptr<HttpWebRequest> Make(HttpMethod method, const std::string& uri) const;
    WebClientHooks _hooks;
};

// For SelectMany after Send: reads the response beside the main thread. f captures copies only, never `this`.
template <class F>
auto ParseWith(F f) {
    return [f = std::move(f)](const HttpWebResponse& response) { return OnWorker([f, response] { return f(response); }); };
}

}  // namespace Vandrel
