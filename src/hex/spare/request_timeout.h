#pragma once

#include "backend/web_client.h"

namespace Vandrel::Hex {

class QlvHttpWebRequestTimeoutError : public TimeoutError {
public:
    explicit QlvHttpWebRequestTimeoutError(const HttpWebRequest& request) : TimeoutError("Timeout consuming URL " + request.GetAbsUrl()) {}
};

// With a limit for the whole answer, whatever the request's own is. body: as Send takes it; none: an empty one.
template <class... Body>
Observable<HttpWebResponse> SendWithTimeout(const std::shared_ptr<HttpWebRequest>& request, TimeSpan dueTime, const Body&... body) {
    return request->Send(body...).Timeout(dueTime).template Catch<TimeoutError>([request](const TimeoutError&) {
        return Observable<HttpWebResponse>::Throw(QlvHttpWebRequestTimeoutError(*request));
    });
}

}  // namespace Vandrel::Hex
