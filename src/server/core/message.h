#pragma once

#include "json/value.h"

#include <map>

namespace Vandrel::Server {

struct Request {
    std::string method;
    std::string path;                          // as received, without the query
    std::map<std::string, std::string> query;  // decoded
    std::string body;
    std::string token;      // the bearer token; empty without one
    std::string requestId;  // the same for every sending of one request; empty without one
    std::string host;       // the address that the client used, with its port
};

struct Reply {
    int status = 200;
    std::string type = "application/json";
    std::string body = "{}";
    bool secret = false;  // holds tokens, so it isn't kept for the case that the request comes again

    static Reply Json(const JsonValue& value) { return {200, "application/json", value.ToText(), false}; }
    static Reply Text(std::string text) { return {200, "text/plain; charset=utf-8", std::move(text), false}; }
};

// Ends the request with this status and undoes what it has changed. The message is for whoever reads the client's log,
// and never repeats input. Clients that tell several refusals apart do so by the code ("RL_301").
class Refusal : public std::runtime_error {
public:
    Refusal(int status, const std::string& message, std::string code = "") : std::runtime_error(message), status(status), code(std::move(code)) {}
    const int status;
    const std::string code;  // empty: none
};

inline Refusal BadInput(const std::string& message) { return {400, message}; }

}  // namespace Vandrel::Server
