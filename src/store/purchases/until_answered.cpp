#include "purchases/until_answered.h"

#include "backend/http_errors.h"

namespace Vandrel::Store {
namespace {

constexpr int Tries = 3;
constexpr TimeSpan Pause = TimeSpan::FromSeconds(1);

struct Outcome {
    HttpWebResponse response;
    std::exception_ptr refusal;
};

}  // namespace

Observable<HttpWebResponse> UntilAnswered(const Observable<HttpWebResponse>& request) {
    return request.Select([](const HttpWebResponse& response) {
                      return Outcome{response, nullptr};
                  })
        .Catch([] {
            const std::exception_ptr error = std::current_exception();
            return IsFinal(error) ? Observable<Outcome>::Return({{}, error}) : Timer(Pause).SelectMany(Observable<Outcome>::Throw(error));
        })
        .Retry(Tries)
        .SelectMany([](const Outcome& outcome) {
            return outcome.refusal ? Observable<HttpWebResponse>::Throw(outcome.refusal) : Observable<HttpWebResponse>::Return(outcome.response);
        });
}

}  // namespace Vandrel::Store
