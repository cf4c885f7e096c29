#pragma once

#include "streams/observable.h"

namespace Vandrel {

struct HttpCall {
    std::string method = "GET";
    std::string url;
    std::vector<std::pair<std::string, std::string>> headers;
    std::string body;
    TimeSpan timeout = TimeSpan::FromSeconds(10);
    bool once = false;  // on a connection of its own: on a kept one that has just died, it would be sent a second time
};

struct HttpAnswer {
    int status = 0;
    std::vector<std::pair<std::string, std::string>> headers;
    std::string body;
};

// The transfer failed: no connection, time-out, bad certificate. An answer of 400 and more is an answer, not this.
class TransferError : public std::runtime_error {
public:
    explicit TransferError(const std::string& why, bool wasSent = true) : std::runtime_error(why), WasSent(wasSent) {}
    bool WasSent;  // false: nothing can have arrived
};

class Http {
public:
    // Sent once per subscription, beside the frame loop; the answer comes on the main thread. Ending the subscription
    // drops it.
    static Observable<HttpAnswer> Send(HttpCall call);
    // For tours: gets each call and the stream of its answer, which sends it, and gives what the program hears instead.
    using Between = std::function<Observable<HttpAnswer>(const HttpCall& call, const Observable<HttpAnswer>& answer)>;
    static void PutBetween(Between between);
    // Whether there is a network that may lead to this address; to this machine itself there always is.
    static bool Reachable(const std::string& url);
};

}  // namespace Vandrel
